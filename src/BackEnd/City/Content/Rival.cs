using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>The opponent in a campaign race, and what the opponent says. Named like the race.</summary>
public sealed class Rival : BaseBalance
{
    public string Driver { get; set; } = null!;

    /// <summary>The text on the way to the start line; null for rivals who say nothing.</summary>
    [Column("Before")] public string? BeforeKey { get; set; }

    /// <summary>The text after the rival has lost.</summary>
    [Column("After")] public string? AfterKey { get; set; }
}
