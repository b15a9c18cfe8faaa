namespace QVX.Cloud.Shared.Remote;

/// <summary>Calls one function in one caller's name.</summary>
public interface ITransport
{
    /// <param name="isKnownAgain">The back end does it once, however often it comes.</param>
    /// <returns>The answer of a function that succeeded.</returns>
    Task<FunctionAnswer> Call(ReadOnlyMemory<byte> payload, bool isKnownAgain);
}
