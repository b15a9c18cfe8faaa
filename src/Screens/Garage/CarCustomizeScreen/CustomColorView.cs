using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Chooses any colour for paint, light or smoke, on a panel of 436×432.</summary>
public sealed class CustomColorView : UiComponent
{
    private string _shown = "";

    [Authored] public SceneObject Panel { get; private set; } = null!;
    [Authored] public UIGradient Picker { get; private set; } = null!;
    [Authored] public UIPrice Price { get; private set; } = null!;

    /// <summary>Puts the light out, or makes the smoke white again.</summary>
    [Authored] public Button Back { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        Back = new();
        var picker = ColorPicker.Build(Place.At(28, 80, 380, 252), out var gradient);
        Picker = gradient;
        Panel = new("panel") { Place.Across(0, 352), new Panel() };
        return new("own colour", active: false)
        {
            place, this, Panel,
            new SceneObject("caption") { Place.At(28, 24, 200, 36), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_custom_colour") },
            (Price = new()).Build(Place.At(228, 24, 180, 36), Style.SmallAmount, Align.MiddleRight),
            picker,
            new SceneObject("back") { Place.At(38, 348, 360, 56), Back, new Localized() },
        };
    }

    public void Init(CarCustomizeScreenPresenter presenter)
    {
        Picker.OnChangeColor += color =>
        {
            // Stored colours are coarser than the sliders: what the player holds must not be moved by its own echo.
            _shown = color.ToHex();
            presenter.OnChangeCustomColor(color);
        };
        Back.AddClick(() =>
        {
            if (presenter.Model.CustomizePart == CarCustomizePart.UnderglowLight) presenter.OnRemoveUnderglowColor();
            else presenter.OnChangeCustomColor(Color.White);
        });
    }

    public void Repaint(CarCustomizeScreenModel model)
    {
        var (part, color) = model.CustomizePart switch
        {
            CarCustomizePart.CustomPaint => (CustomizationPart.CustomColors, model.PaintColor ?? model.StockColor),
            CarCustomizePart.UnderglowLight => (CustomizationPart.Underglow, model.UnderglowColor),
            CarCustomizePart.Smoke => (CustomizationPart.Smoke, model.SmokeColor),
            _ => (CustomizationPart.Unknown, null),
        };
        Object.SetActive(part != CustomizationPart.Unknown && !model.ShopIsVisible);
        if (part == CustomizationPart.Unknown) return;

        var text = color?.ToHex() ?? "";
        if (_shown != text) ShowColor(color);
        _shown = text;
        Price.Display(model.GetPartPrice(part, ""));

        var isLight = part == CustomizationPart.Underglow;
        Back.Object.SetActive(isLight ? color is not null : part == CustomizationPart.Smoke && color != Color.White);
        Back.Localize(isLight ? "lbl_remove_btn" : "lbl_custom_white_smoke");
        ((RectTransform)Panel.Transform).SetTop(0, Back.Object.ActiveSelf ? 432 : 352);
    }

    private void ShowColor(Color? color)
    {
        if (color is { } shown) Picker.Setup(shown, notifyChanges: false);
        else Picker.Reset();
    }
}
