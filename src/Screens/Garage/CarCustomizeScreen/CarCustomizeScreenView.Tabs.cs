using Vantra;
using Vantra.Ui;

namespace QVX.UI;

// The list of parts that can be changed.
public sealed partial class CarCustomizeScreenView
{
    private static readonly ButtonTab[] Tabs =
    [
        new(CarCustomizePart.BodyKits, Icon.Kit, "lbl_custom_kits"), new(CarCustomizePart.Rims, Icon.Rim, LocalizationKey.Rims),
        new(CarCustomizePart.StockPaint, Icon.Paint, LocalizationKey.Colors), new(CarCustomizePart.CustomPaint, Icon.Spray, LocalizationKey.CustomPaint),
        new(CarCustomizePart.UnderglowLight, Icon.Underglow, LocalizationKey.Underglow), new(CarCustomizePart.Smoke, Icon.Smoke, LocalizationKey.Smoke),
    ];

    private readonly UIPool<CustomizeTile> _tabs = new();

    /// <param name="Name">Localization key.</param>
    private sealed record ButtonTab(CarCustomizePart Part, Icon Icon, string Name);

    private void RepaintTabs(CarCustomizeScreenModel model) => CustomizeStrip.Rebuild(_tabs, model.CustomizePart == CarCustomizePart.None ? Tabs : [], (tile, tab) =>
    {
        tile.Button.SetAction(() => Presenter.OnChangeModifyParts(tab.Part));
        tile.Repaint(tab.Icon, tab.Name, ColorOf(tab.Part, model), model.IsUiLocked, model.IsTabAvailable(tab.Part));
    });

    private static Color? ColorOf(CarCustomizePart tab, CarCustomizeScreenModel model) => tab switch
    {
        CarCustomizePart.StockPaint => model.StockColor,
        CarCustomizePart.CustomPaint => model.PaintColor,
        CarCustomizePart.UnderglowLight => model.UnderglowColor,
        CarCustomizePart.Smoke => model.SmokeColor,
        _ => null,
    };
}
