using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Remote;

/// <summary>A call could not be made, or its answer not be read.</summary>
public class RemoteException : Exception
{
    public RemoteException(string message) : base(message) { }
    public RemoteException(string message, Exception innerException) : base(message, innerException) { }
}

/// <summary>What a function says of its failure. A record, so that whoever reads nothing but the payload does not take it for an answer without content.</summary>
[Record]
public sealed record LambdaError([property: JsonProperty("errorType")] string? ErrorType, [property: JsonProperty("errorMessage")] string? ErrorMessage);

/// <summary>A function was called, and failed.</summary>
public sealed class LambdaRemoteException(LambdaError error) : RemoteException($"{error.ErrorType}: {error.ErrorMessage}")
{
    public LambdaError Error { get; } = error;

    /// <summary>The back end has understood and said no: the caller's business, no fault.</summary>
    public bool IsRefused { get; init; }
}
