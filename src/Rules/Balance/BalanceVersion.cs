namespace QVX.SerializationData.Balance;

public sealed class BalanceVersion : BaseBalance
{
    public string? Version { get; set; }

    protected override void Import() => Version = this.ImportString(nameof(Version));
}
