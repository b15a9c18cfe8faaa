using Balance.Assets;
using QVX.Cloud.Shared.Data;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

// What can be chosen, in a strip along the lower edge.
public sealed partial class CarCustomizeScreenView
{
    private static readonly CarCustomizePart[] Tabs =
    [
        CarCustomizePart.BodyKits, CarCustomizePart.Rims, CarCustomizePart.StockPaint, CarCustomizePart.CustomPaint, CarCustomizePart.UnderglowLight,
        CarCustomizePart.Smoke,
    ];

    private static readonly (PaintFinishType Finish, string Name)[] Finishes =
    [
        (PaintFinishType.NORMAL, "lbl_finish_normal"), (PaintFinishType.GLOSS, "lbl_finish_gloss"), (PaintFinishType.METALLIC, "lbl_finish_metallic"),
        (PaintFinishType.MATTE, "lbl_finish_matte"), (PaintFinishType.PEARL, "lbl_finish_pearl"), (PaintFinishType.CARBON_GLOSS, "lbl_finish_carbon"),
        (PaintFinishType.PIXEL, "lbl_finish_pixel"),
    ];

    private readonly UIPool<CustomizeTile> _parts = new();
    private readonly UIPool<PictureTile> _pictures = new(), _colors = new(), _finishes = new();

    /// <summary>Tabs, groups of kits, or makers of rims.</summary>
    [Authored] public required CustomizeTile PartTile { get; init; }

    /// <summary>Kits or rims.</summary>
    [Authored] public required PictureTile Picture { get; init; }
    [Authored] public required PictureTile StockColor { get; init; }
    [Authored] public required PictureTile Finish { get; init; }

    private Control FirstTile => new Control[] { PartTile.Button, Picture.Button, StockColor.Button, Finish.Button }.FirstOrDefault(button => button.Object.ActiveInHierarchy) ?? CustomColor.Picker.Hue;

    private void ShowTiles(CarCustomizeScreenModel model)
    {
        var part = model.CustomizePart;
        var (isGroup, isBrand) = (model.CurrentBodyKitGroup is not null, model.CurrentRimBrand.Length > 0);
        _parts.Rebuild<object>(part switch
        {
            CarCustomizePart.None => [.. Tabs],
            CarCustomizePart.BodyKits when !isGroup => [.. model.BodyKitGroups],
            CarCustomizePart.Rims when !isBrand => [.. model.RimBrands],
            _ => [],
        }, PartTile, (tile, shown, _) => ShowPart(tile, shown, model));
        _pictures.Rebuild<object>(isGroup ? [.. model.BodyKits] : isBrand ? [.. model.Rims] : [], Picture, (tile, shown, _) => ShowPicture(tile, shown, model));
        _colors.Rebuild(part == CarCustomizePart.StockPaint ? model.StockColors : [], StockColor, (tile, color, _) => ShowStockColor(tile, color, model));
        _finishes.Rebuild(part == CarCustomizePart.CustomPaint ? Finishes : [], Finish, (tile, finish, _) => ShowFinish(tile, finish.Finish, finish.Name, model));
    }

    private void ShowPart(CustomizeTile tile, object shown, CarCustomizeScreenModel model)
    {
        switch (shown)
        {
            case CarCustomizePart tab:
                tile.Button.SetAction(() => _presenter.OnChangeModifyParts(tab));
                tile.Repaint(IconOf(tab), NameOf(tab), ColorOf(tab, model), model.IsUiLocked, model.IsTabAvailable(tab));
                break;
            case CarPart group:
                tile.Button.SetAction(() => _presenter.OnSelectGroupBodyKit(group));
                tile.Repaint(IconOf(group), group.ToCustomizationPart()!.Value.GetNameId());
                break;
            case BrandBalance brand:
                tile.Button.SetAction(() => _presenter.OnSelectRimBrand(brand.BrandName));
                tile.Repaint(brand.BrandIcon.Load<Sprite>(), brand.BrandName);
                break;
        }
    }

    private void ShowPicture(PictureTile tile, object shown, CarCustomizeScreenModel model)
    {
        switch (shown)
        {
            case CustomizationVariant kit when model.CurrentBodyKitGroup is { } group:
                tile.Button.SetAction(() => _presenter.OnSelectBodyKit(kit));
                tile.Picture.LoadFromResources(PartPictures.OfKit(model.CurrentCar!.Balance.AssetName, group, kit)).Forget();
                tile.Show("", CarCustomizeScreenModel.KitOf(model.Stored, group) == kit ? null : model.GetPartPrice(group.ToCustomizationPart()!.Value, $"{kit}"),
                    CarCustomizeScreenModel.KitOf(model.Look, group) == kit);
                break;
            case CarCustomizeRimBalance rim:
                tile.Button.SetAction(() => _presenter.OnSelectRim(rim.Template));
                tile.Picture.LoadFromResources(PartPictures.OfRim(rim.Template)).Forget();
                tile.Show("", model.Stored.Rim == rim.Template ? null : model.GetPartPrice(CustomizationPart.Rims, rim.Name), model.Look.Rim == rim.Template);
                break;
        }
    }

    private void ShowStockColor(PictureTile tile, CustomizationVariant variant, CarCustomizeScreenModel model)
    {
        tile.Button.SetAction(() => _presenter.OnSelectStockColor(variant));
        tile.Picture.LoadFromResources(PartPictures.OfFinish(PaintFinishType.NORMAL)).Forget();
        tile.Picture.OwnColor = model.GetStockColor(variant);
        tile.Show("", model.GetPartPrice(CustomizationPart.Colors, $"{variant}"), !model.HasOwnPaint && variant == model.CurrentStockColor);
    }

    private void ShowFinish(PictureTile tile, PaintFinishType finish, string name, CarCustomizeScreenModel model)
    {
        tile.Button.SetAction(() => _presenter.OnChangeMaterial(finish));
        tile.Picture.LoadFromResources(PartPictures.OfFinish(finish)).Forget();
        tile.Picture.OwnColor = model.PaintColor ?? model.StockColor;
        tile.Show(name.Localize(), model.Stored.PaintMaterial == finish ? null : model.GetPartPrice(CustomizationPart.CustomMaterial, $"{finish}"),
            (model.Look.PaintMaterial ?? PaintFinishType.NORMAL) == finish);
    }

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

    private static Icon IconOf(CarPart group) => group switch
    {
        CarPart.FrontBumper => Icon.FrontBumper,
        CarPart.RearBumper => Icon.RearBumper,
        CarPart.Hood => Icon.Hood,
        CarPart.Top => Icon.Roof,
        CarPart.Skirt => Icon.Skirt,
        CarPart.FrontWheels => Icon.FrontWheels,
        CarPart.RearWheels => Icon.RearWheels,
        CarPart.Spoiler => Icon.Kit,
        _ => Icon.Door,
    };
}
