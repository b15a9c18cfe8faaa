using QVX.Cloud.Shared.Data;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the groups of body kits that a car has, then the kits of the chosen group.</summary>
public sealed class CarCustomizeBodyKitsView : UiComponent
{
    private readonly UIPool<CustomizeTile> _poolGroupItems = new();
    private readonly UIPool<ImageCustomizeItem> _poolItems = new();

    public SceneObject Build() => new("body kits")
    {
        Place.Fill(), this, CustomizeStrip.Low(_poolGroupItems.First(static () => new CustomizeTile().Build())),
        CustomizeStrip.High(_poolItems.First(static () => new ImageCustomizeItem().Build(Place.Size(210, 168)))),
    };

    public void Repaint(CarCustomizeScreenModel model, CarCustomizeScreenPresenter presenter)
    {
        var isOpen = model.CustomizePart == CarCustomizePart.BodyKits;
        var group = isOpen ? model.CurrentBodyKitGroup : null;
        CustomizeStrip.Rebuild(_poolGroupItems, isOpen && group is null ? model.BodyKitGroups : [], (tile, part) =>
        {
            tile.Button.SetAction(() => presenter.OnSelectGroupBodyKit(part));
            tile.Repaint(IconOf(part), part.GetCustomizationPartByBodyKit()!.Value.GetNameId());
        });
        CustomizeStrip.Rebuild(_poolItems, group is null ? [] : model.BodyKits, (tile, kit) =>
        {
            tile.Button.SetAction(() => presenter.OnSelectBodyKit(kit));
            tile.Picture.LoadFromResources(PartPictures.OfKit(model.CurrentCar!.Balance.AssetName, group!.Value, kit)).Forget();
            tile.Repaint("", kit == model.InstalledBodyKit ? null : model.GetPartPrice(group.Value.GetCustomizationPartByBodyKit()!.Value, $"{kit}"), kit == model.SelectedBodyKit);
        });
    }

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
