using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class MainScreenTemplate
{
    [Address("Screens/MainScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        Button race = new() { Role = Style.Primary, Icon = Icon.Flag }, firstCar = new() { Role = Style.Primary, Icon = Icon.Key };
        MenuEntry garage = new(), dealer = new(), clubs = new(), inventory = new(), change = new();
        OfferCard offer = new() { Widget = new() { OfferKeys = [MainScreenPresenter.OfferKey] } };
        MissionsWidget missions = new();
        return Motion.Screen(new("Main")
        {
            new MainScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName, DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } },
            new MainScreenView
            {
                Top = top, Race = race, FirstCar = firstCar, Garage = garage, CarDealer = dealer, Clubs = clubs, Inventory = inventory, ChangeCar = change,
                Offer = offer, Missions = missions,
            },
            NightVeils.Build(left: .92f, leftWidth: 900),
            new SceneObject("race") { Place.OnScreen(78, 208, 408, 144), race, new Localized("lbl_quick_race") },
            new SceneObject("first car") { Place.OnScreen(78, 208, 408, 144), firstCar, new Localized("lbl_menu_dealer") },
            new SceneObject("entries")
            {
                Place.OnScreen(128, 400, 420, 440), new Column { Spacing = 20 },
                garage.Build(Icon.Car, "lbl_menu_garage"), dealer.Build(Icon.Key, "lbl_menu_dealer"), clubs.Build(Icon.Club, "lbl_menu_club"),
                inventory.Build(Icon.Box, "lbl_menu_collection"), change.Build(Icon.Swap, "lbl_quick_change"),
            },
            new CarInServiceSkipWidget().Build(Place.OnScreen(64, 864, 436, 152)),
            new OtherCarInServiceSkipWidget().Build(Place.OnScreen(64, 928, 436, 88)),
            new SceneObject("news")
            {
                Place.OnScreen(1420, 144, 436, 304), new Column { Spacing = 16 },
                offer.Build(Place.Size(436, 184)), missions.Build(Place.Size(436, 104)),
            },
            new CurrentCarInfoWidget().Build(Place.OnScreen(1420, 848, 436, 168)),
            top.BuildForMain(),
        });
    }
}
