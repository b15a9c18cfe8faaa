namespace QVX.SerializationData.Balance;

public sealed class BalanceVersion : BaseBalance
{
    public string? Version { get; set; }
}
