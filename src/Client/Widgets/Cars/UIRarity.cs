using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Five slanted marks in a rarity's colour, lit according to the rarity, with an optional name.</summary>
public sealed class UIRarity : UiComponent
{
    private static readonly string[] Names = ["lbl_rarity_common", "lbl_rarity_rare", "lbl_rarity_epic", "lbl_rarity_legendary", "lbl_rarity_unique"];

    private Label? _rarityName;

    public Marks Marks { get; } = new();

    /// <summary>Builds the marks, 120 wide without the name.</summary>
    public SceneObject Build(float x, float y, bool isNamed = false)
    {
        var rarity = new SceneObject("rarity") { Place.At(x, y, isNamed ? 250 : 120, 8), this, new SceneObject("marks") { Place.At(0, 0, 120, 8), Marks } };
        if (!isNamed) return rarity;
        _rarityName = new() { Role = Style.Detail, Color = Style.SecondText };
        rarity.Add(new SceneObject("name") { Place.At(132, -12, 118, 32), _rarityName, new Localized() });
        return rarity;
    }

    public void Set(CarRarityBalance rarity)
    {
        (Marks.Lit, Marks.Color) = (rarity.Order, TierColors.Rarity(rarity.Order));
        _rarityName.Localize(Names[Math.Clamp(rarity.Order, 1, Names.Length) - 1]);
    }
}
