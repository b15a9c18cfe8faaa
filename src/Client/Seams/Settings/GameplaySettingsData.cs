using QVX.UI;
using Vantra;
using static QVX.Nft.CommonData;

namespace QVX;

/// <summary>Colours that distinguish rare items from common ones.</summary>
public sealed class GameplaySettingsData
{
    public WorkshopSettings Workshops { get; } = new();
    public SparkSettings Sparks { get; } = new();
}

public class WorkshopSettings
{
    public Color GetRarityColor(Rarity rarity) => TierColors.Rarity(MarksOf(rarity));

    /// <summary>Returns the number of marks, from 1 to 5, as on cars. The publisher's own items are the rarest, whatever their enum value.</summary>
    public static int MarksOf(Rarity rarity) => rarity switch
    {
        Rarity.Legendary => 4,
        Rarity.Orvane => 5,
        _ => (int)rarity,
    };
}

public sealed class SparkSettings : WorkshopSettings
{
    /// <summary>The colour of a spark plug that modifies others.</summary>
    public Color ModifierColor { get; } = Color.Parse("#37D6B4");
}

public static partial class Services
{
    public static GameplaySettingsData GameplaySettings => GetOrCreate<GameplaySettingsData, GameplaySettingsData>();
}
