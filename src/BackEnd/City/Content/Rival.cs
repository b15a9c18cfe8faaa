using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>Who drives in a campaign race, and what he says. Named like the race.</summary>
public sealed class Rival : BaseBalance
{
    public string Driver { get; set; } = null!;

    /// <summary>On the way to the line. Not everybody talks.</summary>
    public string? BeforeKey { get; set; }

    /// <summary>When he has lost.</summary>
    public string? AfterKey { get; set; }

    protected override void Import()
    {
        Driver = this.ImportString(nameof(Driver));
        BeforeKey = this.ImportString("Before");
        AfterKey = this.ImportString("After");
    }
}
