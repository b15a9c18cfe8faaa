using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;

namespace QVX.UI;

public sealed class PvpDuelsStartScreenModel
{
    /// <summary>Null for who has none.</summary>
    public CarStateObject? Car { get; set; }
    public Distance Distance { get; set; }
    public ItemAmount RacePrice { get; set; } = ItemAmount.None;
    public IReadOnlyList<RaceSettingsItemModel> RaceSettings { get; set; } = [];
}

/// <summary>A fact of the race: both are keys.</summary>
public readonly record struct RaceSettingsItemModel(string ParameterNameKey, string ValueKey);
