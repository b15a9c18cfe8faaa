using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Every picture that configuration records can name, under its address.</summary>
internal static class BalanceIconsPage
{
    private const int Columns = 16;

    [Address("Gallery/BalanceIcons")]
    private static SceneObject[] Build() =>
        Page("balance icons", [.. Catalogue.Entries.Where(entry => entry.Address.StartsWith("Icons/", StringComparison.Ordinal)).Select(Cell)]);

    private static SceneObject Cell(CatalogueEntry entry, int index) => new(entry.Address)
    {
        Place.At(40 + index % Columns * 115, 32 + index / Columns * 147, 107, 139),
        new Panel(),
        new SceneObject("icon") { Place.At(21, 20, 64, 64), new Image { Sprite = Assets.Load<Sprite>(entry.Address) } },
        new SceneObject("name")
        {
            Place.At(2, 100, 103, 28),
            new Label { Text = Path.GetFileName(entry.Address).Replace("Icon_", ""), Role = Style.Note, Color = Style.SecondText, Align = Align.Center, Fit = TextFit.Shrink },
        },
    };
}
