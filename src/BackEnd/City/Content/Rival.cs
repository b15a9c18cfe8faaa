using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>Who drives in a campaign race, and what he says. Named like the race.</summary>
public sealed class Rival : BaseBalance
{
    public string Driver { get; set; } = null!;

    /// <summary>On the way to the line. Not everybody talks.</summary>
    [Column("Before")] public string? BeforeKey { get; set; }

    /// <summary>When he has lost.</summary>
    [Column("After")] public string? AfterKey { get; set; }
}
