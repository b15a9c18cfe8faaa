namespace QVX.Cloud.Shared.Remote;

/// <summary>A call could not be made, or its answer not be read.</summary>
public class RemoteException : Exception
{
    public RemoteException(string message) : base(message) { }
    public RemoteException(string message, Exception innerException) : base(message, innerException) { }
}

/// <summary>What a function says of its failure.</summary>
public sealed record LambdaError(string? ErrorType, string? ErrorMessage);

/// <summary>A function was called, and failed.</summary>
public sealed class LambdaRemoteException(LambdaError error) : RemoteException($"{error.ErrorType}: {error.ErrorMessage}")
{
    public LambdaError Error { get; } = error;

    /// <summary>The back end has understood and said no: the caller's business, no fault.</summary>
    public bool IsRefused { get; init; }
}
