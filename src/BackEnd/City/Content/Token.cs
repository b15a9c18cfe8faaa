using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>A kind of collectible: a workshop for clubs, or a spark plug.</summary>
public sealed class Token : BaseBalance
{
    /// <summary>"Workshop" or "Spark Plug".</summary>
    public string ItemClass { get; set; } = null!;

    public string Rarity { get; set; } = null!;

    /// <summary>What a workshop is best at.</summary>
    public string? Type { get; set; }

    public int CarUpgradeLimit { get; set; }

    // Each for upgrades, maintenance and customisation, in this order; bonuses in percent.
    public int[] Slots { get; set; } = [];
    public int[] Speed { get; set; } = [];
    public int[] Cost { get; set; } = [];

    public string TitleId { get; set; } = null!;
}
