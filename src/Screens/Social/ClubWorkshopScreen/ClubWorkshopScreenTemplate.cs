using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ClubWorkshopScreenTemplate
{
    [Address("Screens/ClubWorkshopScreen")]
    private static SceneObject Build()
    {
        UICar car = new();
        UIClubIcon emblem = new();
        Label name = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };
        GarageTile cars = new();
        UIWorkshopSlotsObserver upgrade = new() { Type = WorkshopSlotType.Upgrade, IsOfClub = true }, look = new() { Type = WorkshopSlotType.Customization, IsOfClub = true };
        UIWorkshopSlotsObserver service = new() { Type = WorkshopSlotType.Maintenance, IsOfClub = true };
        ClubBaysRow upgrades = new() { Type = WorkshopSlotType.Upgrade }, repairs = new() { Type = WorkshopSlotType.Maintenance },
            looks = new() { Type = WorkshopSlotType.Customization };
        Button race = new() { Role = Style.Primary, Icon = Icon.Flag };
        var club = new SceneObject("club")
        {
            Place.OnScreen(1420, 144, 436, 248), new Panel(), emblem.Build(Place.At(28, 22, 48, 48)), new SceneObject("name") { Place.At(92, 22, 316, 48), name },
            upgrades.Build(84, Icon.Upgrade, LocalizationKey.Upgrade), repairs.Build(132, Icon.Service, "lbl_servicing_btn"),
            looks.Build(180, Icon.Paint, LocalizationKey.Customization),
        };
        return Motion.Screen(new("ClubGarage")
        {
            new ClubWorkshopScreen { Options = { AdditiveScene = SceneLoader.ClubWorkshopSceneName } },
            new ClubGarageCamera { FreeLookObjectName = SceneLoader.ClubWorkshopSceneName },
            new ClubWorkshopScreenView
            {
                CarInfo = car, ServiceButton = service, UpgradesButton = upgrade, CustomizeButton = look, MyCarsButton = cars, RaceButton = race,
                ClubPanel = club, ClubIcon = emblem,
                ClubName = name, Bays = [upgrades, repairs, looks],
            },
            NightVeils.Build(), car.BuildHead(Place.OnScreen(64, 144, 436, 112), hasRating: true), club,
            cars.Build(64, 888, Icon.Car, "lbl_garage_cars"), upgrade.Build(290, 888, Icon.Upgrade, LocalizationKey.Upgrade),
            look.Build(516, 888, Icon.Paint, LocalizationKey.Customization), service.Build(742, 888, Icon.Service, "lbl_servicing_btn"),
            new CarInServiceSkipWidget().Build(Place.OnScreen(1420, 408, 436, 152)), new OtherCarInServiceSkipWidget().Build(Place.OnScreen(1420, 408, 436, 88)),
            new SceneObject("race") { Place.OnScreen(1433, 888, 410, 128), race, new Localized("lbl_quick_race") },
            new TopWidget().Build("lbl_club_garage"),
        });
    }
}
