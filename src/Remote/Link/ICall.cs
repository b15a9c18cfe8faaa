namespace QVX.Cloud.Shared;

/// <summary>A question to the back end that is answered with a record. Whoever answers it is found by this type.</summary>
public interface ICall<TResult>;
