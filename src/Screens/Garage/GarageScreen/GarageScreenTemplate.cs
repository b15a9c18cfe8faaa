using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class GarageScreenTemplate
{
    [Address("Screens/GarageScreen")]
    private static SceneObject Build()
    {
        CarDescriptionView description = new();
        GarageTile cars = new(), tuning = new();
        UIWorkshopSlotsObserver upgrade = new() { Type = WorkshopSlotType.Upgrade }, look = new() { Type = WorkshopSlotType.Customization }, service = new() { Type = WorkshopSlotType.Maintenance };
        Button race = new() { Role = Style.Primary, Icon = Icon.Flag }, dealer = new() { Role = Style.Primary };
        return Motion.Screen(new("Garage")
        {
            new GarageScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } },
            new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName },
            new GarageScreenView { CarDescription = description, Cars = cars, Tuning = tuning, Upgrade = upgrade, Customize = look, Service = service, Race = race, Dealer = dealer },
            NightVeils.Build(),
            description.Build(Place.OnScreen(64, 144, 436, 488)),
            Named("cars", cars.Build(64, 888, Icon.Car, "lbl_garage_cars")),
            Named("upgrade", upgrade.Build(290, 888, Icon.Upgrade, LocalizationKey.Upgrade)),
            Named("look", look.Build(516, 888, Icon.Paint, LocalizationKey.Customization)),
            Named("tuning", tuning.Build(742, 888, Icon.Tune, "lbl_garage_tuning")),
            Named("service", service.Build(968, 888, Icon.Service, "lbl_servicing_btn")),
            new CarInServiceSkipWidget().Build(Place.OnScreen(1420, 144, 436, 152)),
            new OtherCarInServiceSkipWidget().Build(Place.OnScreen(1420, 144, 436, 88)),
            new SceneObject("race") { Place.OnScreen(1433, 888, 410, 128), race, new Localized("lbl_quick_race") },
            new SceneObject("dealer") { Place.OnScreen(1433, 888, 410, 128), dealer, new Localized("lbl_garage_to_dealer") },
            new TopWidget().Build("lbl_menu_garage"),
        });
    }

    /// <summary>Movements tell the parts of a screen apart by their names.</summary>
    private static SceneObject Named(string name, SceneObject part)
    {
        part.Name = name;
        return part;
    }
}
