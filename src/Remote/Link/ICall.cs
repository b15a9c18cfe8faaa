namespace QVX.Cloud.Shared;

/// <summary>A call to the back end that is answered with a record. The call's type determines its handler.</summary>
public interface ICall<TResult>;

/// <summary>A call for <see cref="BackEndFunction.Auth"/>.</summary>
public interface IAuthCall;

/// <summary>A call for <see cref="BackEndFunction.Services"/>.</summary>
public interface IServicesCall;

/// <summary>
/// A call that is not idempotent by itself, such as one that charges a price. If its answer was lost, it is retried only with a back
/// end that recognises it by an id.
/// </summary>
public interface INonIdempotentCall;
