using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Remote;

/// <summary>A call could not be made, or its answer not be read.</summary>
public class RemoteException : Exception
{
    public RemoteException(string message) : base(message) { }
    public RemoteException(string message, Exception innerException) : base(message, innerException) { }
}

/// <summary>The error document of a function. It names its type, so that a client that reads only the payload does not take it for an empty answer.</summary>
[Record]
public sealed record LambdaError([property: JsonProperty("errorType")] string? ErrorType, [property: JsonProperty("errorMessage")] string? ErrorMessage);

/// <summary>A function was called, and failed.</summary>
public sealed class LambdaRemoteException(LambdaError error) : RemoteException($"{error.ErrorType}: {error.ErrorMessage}")
{
    public LambdaError Error { get; } = error;

    /// <summary>Whether the back end has refused the call, which is a regular outcome and not a failure.</summary>
    public bool IsRefused { get; init; }
}

public static class RemoteExceptionExtensions
{
    /// <summary>Whether the error handler tells the player about a failed call. The back end may have executed it all the same.</summary>
    public static bool IsReported(this Exception? error) => error is HttpRequestException or TimeoutException or LambdaRemoteException { IsRefused: false };
}
