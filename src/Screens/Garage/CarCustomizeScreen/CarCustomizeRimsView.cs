using Balance.Assets;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the rim brands and the way back to the factory rims, then the rims of the chosen brand.</summary>
public sealed class CarCustomizeRimsView : UiComponent
{
    private readonly UIPool<CustomizeTile> _poolGroupItems = new();
    private readonly UIPool<ImageCustomizeItem> _poolItems = new();

    public SceneObject Build() => new("rims")
    {
        Place.Fill(), this, CustomizeStrip.Low(_poolGroupItems.First(static () => new CustomizeTile().Build())),
        CustomizeStrip.High(_poolItems.First(static () => new ImageCustomizeItem().Build(Place.Size(210, 168)))),
    };

    public void Repaint(CarCustomizeScreenModel model, CarCustomizeScreenPresenter presenter)
    {
        var isOpen = model.CustomizePart == CarCustomizePart.Rims;
        var hasBrand = model.CurrentRimBrand.Length > 0;
        CustomizeStrip.Rebuild(_poolGroupItems, isOpen && !hasBrand ? [.. model.RimBrands, null] : (BrandBalance?[])[], (tile, brand) =>
        {
            tile.Button.SetAction(brand is null ? () => presenter.OnSelectRim(model.FactoryRim) : () => presenter.OnSelectRimBrand(brand.BrandName));
            if (brand is null) tile.Repaint(Icon.Undo, "lbl_tuning_factory_btn", isChosen: model.SelectedRim == model.FactoryRim);
            else tile.Repaint(brand.BrandIcon.Load<Sprite>(), brand.BrandName);
        });
        CustomizeStrip.Rebuild(_poolItems, isOpen && hasBrand ? [.. model.Rims] : (CarCustomizeRimBalance[])[], (tile, rim) =>
        {
            tile.Button.SetAction(() => presenter.OnSelectRim(rim.Template));
            tile.Picture.LoadFromResources(PartPictures.OfRim(rim.Template)).Forget();
            tile.Repaint("", rim.Template == model.InstalledRim ? null : model.GetPartPrice(CustomizationPart.Rims, rim.Name), rim.Template == model.SelectedRim);
        });
    }
}
