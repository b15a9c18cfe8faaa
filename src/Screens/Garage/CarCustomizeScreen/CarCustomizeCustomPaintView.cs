using Q2Z.Extensions;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The colour picker for custom paint, underglow and smoke, on a panel of 436×432; for paint also a strip of finishes.</summary>
public sealed class CarCustomizeCustomPaintView : UiComponent
{
    private static readonly MaterialTab[] CustomMaterials =
    [
        new(PaintFinishType.NORMAL, "lbl_finish_normal"), new(PaintFinishType.GLOSS, "lbl_finish_gloss"), new(PaintFinishType.METALLIC, "lbl_finish_metallic"),
        new(PaintFinishType.MATTE, "lbl_finish_matte"), new(PaintFinishType.PEARL, "lbl_finish_pearl"), new(PaintFinishType.CARBON_GLOSS, "lbl_finish_carbon"),
        new(PaintFinishType.PIXEL, "lbl_finish_pixel"),
    ];

    /// <summary>The part of the painted ball that fills a tile, without the background at its corners.</summary>
    private static readonly Area Paint = new(.06f, .15f, .88f, .7f);

    private SceneObject _colour = null!;
    private readonly UIPrice _price = new();

    /// <summary>Removes the underglow, or resets the smoke to white.</summary>
    private readonly Button _remove = new();

    private readonly UIPool<ImageCustomizeItem> _poolMaterials = new();
    private string _shown = "";

    public SceneObject Panel { get; } = new("panel") { Place.Across(0, 352), new Panel() };
    public UIGradient GradientColor { get; private set; } = null!;

    /// <param name="Name">Localization key.</param>
    private readonly record struct MaterialTab(PaintFinishType Material, string Name);

    public SceneObject Build()
    {
        var picker = ColorPicker.Build(Place.At(28, 80, 380, 252), out var gradient);
        GradientColor = gradient;
        _colour = new("own colour", active: false)
        {
            Place.Right(144, 432), Panel,
            new SceneObject("caption") { Place.At(28, 24, 200, 36), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_custom_colour") },
            _price.Build(Place.At(228, 24, 180, 36), Style.SmallAmount, Align.MiddleRight),
            picker,
            new SceneObject("remove") { Place.At(38, 348, 360, 56), _remove, new Localized() },
        };
        return new("custom paint") { Place.Fill(), this, _colour, CustomizeStrip.High(_poolMaterials.First(static () => new ImageCustomizeItem().Build(Place.Size(177, 168), isNamed: true))) };
    }

    public void Init(CarCustomizeScreenPresenter presenter)
    {
        GradientColor.OnChangeColor += color =>
        {
            // The stored colour is coarser than the sliders: without this, the repaint would move the slider that the player is dragging.
            _shown = color.ToHexString();
            presenter.OnChangeCustomColor(color);
        };
        _remove.AddClick(() =>
        {
            if (presenter.Model.CustomizePart == CarCustomizePart.UnderglowLight) presenter.OnRemoveUnderglowColor();
            else presenter.OnChangeCustomColor(CarCustomizeScreenModel.DefaultSmokeColor);
        });
    }

    public void Repaint(CarCustomizeScreenModel model, CarCustomizeScreenPresenter presenter)
    {
        ShowMaterials(model, presenter);
        var part = model.CustomizePart switch
        {
            CarCustomizePart.CustomPaint => CustomizationPart.CustomColors,
            CarCustomizePart.UnderglowLight => CustomizationPart.Underglow,
            CarCustomizePart.Smoke => CustomizationPart.Smoke,
            _ => CustomizationPart.Unknown,
        };
        _colour.SetActive(part != CustomizationPart.Unknown && !model.ShopIsVisible);
        if (part == CustomizationPart.Unknown) return;

        var text = model.CurrentColor?.ToHexString() ?? "";
        if (_shown != text) ShowColor(model.CurrentColor);
        _shown = text;
        _price.Display(model.GetPartPrice(part, ""));

        _remove.Object.SetActive(model.HasUninstallUnderglowButton || model.HasDefaultSmokeButton);
        _remove.Localize(model.HasUninstallUnderglowButton ? "lbl_remove_btn" : "lbl_custom_white_smoke");
        ((RectTransform)Panel.Transform).SetTop(0, _remove.Object.ActiveSelf ? 432 : 352);
    }

    private void ShowMaterials(CarCustomizeScreenModel model, CarCustomizeScreenPresenter presenter) =>
        CustomizeStrip.Rebuild(_poolMaterials, model.CustomizePart == CarCustomizePart.CustomPaint ? CustomMaterials : [], (tile, tab) =>
        {
            tile.Button.SetAction(() => presenter.OnChangeMaterial(tab.Material));
            tile.Picture.LoadFromResources(PartPictures.OfFinish(tab.Material)).Forget();
            tile.Picture.Window = Paint;
            tile.Picture.OwnColor = model.CurrentColor;
            tile.Repaint(tab.Name.Localize(), tab.Material == model.InstalledMaterial ? null : model.GetPartPrice(CustomizationPart.CustomMaterial, $"{tab.Material}"),
                (model.Look.PaintMaterial ?? PaintFinishType.NORMAL) == tab.Material);
        });

    private void ShowColor(Color? color)
    {
        if (color is { } shown) GradientColor.Setup(shown, notifyChanges: false);
        else GradientColor.Reset();
    }
}
