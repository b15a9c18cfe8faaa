using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>Who drives in a campaign race, and what he says. Named like the race.</summary>
public sealed class Rival : BaseBalance
{
    public string Driver { get; set; } = null!;

    /// <summary>A text's key: on the way to the line.</summary>
    public string Before { get; set; } = null!;

    /// <summary>A text's key: when he has lost.</summary>
    public string After { get; set; } = null!;

    protected override void Import()
    {
        Driver = this.ImportString(nameof(Driver));
        Before = this.ImportString(nameof(Before));
        After = this.ImportString(nameof(After));
    }
}
