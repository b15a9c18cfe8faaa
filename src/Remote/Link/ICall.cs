namespace QVX.Cloud.Shared;

/// <summary>A question to the back end that is answered with a record. Whoever answers it is found by this type.</summary>
public interface ICall<TResult>;

/// <summary>A call for <see cref="BackEndFunction.Auth"/>.</summary>
public interface IAuthCall;

/// <summary>A call for <see cref="BackEndFunction.Services"/>.</summary>
public interface IServicesCall;

/// <summary>
/// A call that changes something each time it comes, such as one that takes a price. When its answer was lost it may have been
/// done: it is sent again only to a back end that knows it by its id.
/// </summary>
public interface IChangingCall;
