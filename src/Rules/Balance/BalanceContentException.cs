namespace QVX.Cloud.Shared.Extensions;

/// <summary>The configuration lacks something that the game needs.</summary>
public class BalanceContentException : Exception
{
    public BalanceContentException(string message) : base(message) { }
    public BalanceContentException(string message, Exception innerException) : base(message, innerException) { }
}
