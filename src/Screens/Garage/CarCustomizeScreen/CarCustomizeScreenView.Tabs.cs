using Vantra;
using Vantra.Ui;

namespace QVX.UI;

// The list of what can be changed.
public sealed partial class CarCustomizeScreenView
{
    private static readonly CarCustomizePart[] Tabs =
    [
        CarCustomizePart.BodyKits, CarCustomizePart.Rims, CarCustomizePart.StockPaint, CarCustomizePart.CustomPaint, CarCustomizePart.UnderglowLight,
        CarCustomizePart.Smoke,
    ];

    private readonly UIPool<CustomizeTile> _tabs = new();

    private void RepaintTabs(CarCustomizeScreenModel model) => CustomizeStrip.Rebuild(_tabs, model.CustomizePart == CarCustomizePart.None ? Tabs : [], (tile, part) =>
    {
        tile.Button.SetAction(() => Presenter.OnChangeModifyParts(part));
        tile.Repaint(IconOf(part), NameOf(part), ColorOf(part, model), model.IsUiLocked, model.IsTabAvailable(part));
    });

    private static Color? ColorOf(CarCustomizePart tab, CarCustomizeScreenModel model) => tab switch
    {
        CarCustomizePart.StockPaint => model.StockColor,
        CarCustomizePart.CustomPaint => model.PaintColor,
        CarCustomizePart.UnderglowLight => model.UnderglowColor,
        CarCustomizePart.Smoke => model.SmokeColor,
        _ => null,
    };

    private static Icon IconOf(CarCustomizePart tab) => tab switch
    {
        CarCustomizePart.BodyKits => Icon.Kit,
        CarCustomizePart.Rims => Icon.Rim,
        CarCustomizePart.StockPaint => Icon.Paint,
        CarCustomizePart.CustomPaint => Icon.Spray,
        CarCustomizePart.UnderglowLight => Icon.Underglow,
        _ => Icon.Smoke,
    };

    private static string NameOf(CarCustomizePart part) => part switch
    {
        CarCustomizePart.BodyKits => "lbl_custom_kits",
        CarCustomizePart.Rims => LocalizationKey.Rims,
        CarCustomizePart.StockPaint => LocalizationKey.Colors,
        CarCustomizePart.CustomPaint => LocalizationKey.CustomPaint,
        CarCustomizePart.UnderglowLight => LocalizationKey.Underglow,
        CarCustomizePart.Smoke => LocalizationKey.Smoke,
        _ => LocalizationKey.Customization,
    };
}
