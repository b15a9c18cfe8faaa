using Balance.Assets;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the rim brands, then the rims of the chosen brand.</summary>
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
        CustomizeStrip.Rebuild(_poolGroupItems, isOpen && !hasBrand ? [.. model.RimBrands] : (BrandBalance[])[], (tile, brand) =>
        {
            tile.Button.SetAction(() => presenter.OnSelectRimBrand(brand.BrandName));
            tile.Repaint(brand.BrandIcon.Load<Sprite>(), brand.BrandName);
        });
        CustomizeStrip.Rebuild(_poolItems, isOpen && hasBrand ? [.. model.Rims] : (CarCustomizeRimBalance[])[], (tile, rim) =>
        {
            tile.Button.SetAction(() => presenter.OnSelectRim(rim.Template));
            tile.Picture.LoadFromResources(PartPictures.OfRim(rim.Template)).Forget();
            tile.Repaint("", rim.Template == model.InstalledRim ? null : model.GetPartPrice(CustomizationPart.Rims, rim.Name), rim.Template == model.SelectedRim);
        });
    }
}
