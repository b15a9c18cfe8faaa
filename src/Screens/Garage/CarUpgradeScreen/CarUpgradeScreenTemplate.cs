using QVX.SerializationData.Balance.Impl;
using QVX.UI.InventoryAmount;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CarUpgradeScreenTemplate
{
    [Address("Screens/CarUpgradeScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        UICar car = new();
        CarParametersView parameters = new();
        UpgradeView upgrade = new();
        UpgradeCategoriesView categories = new();
        InventoryItemsActivator holdings = new();
        InventoryAmountItem tokens = new() { ItemName = "soft_erc", IsAlwaysVisible = false };
        Button previous = new() { Role = Style.Bare, IsSkippedByKeys = true }, next = new() { Role = Style.Bare, IsSkippedByKeys = true };
        var view = new CarUpgradeScreenView { Top = top, Car = car, Parameters = parameters, Upgrade = upgrade, Categories = categories, Holdings = holdings, Previous = previous, Next = next };
        var screen = new SceneObject("Upgrade")
        {
            new CarUpgradeScreen(), new CarUpgradeFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, view,
            NightVeils.Build(),
            car.BuildHead(Place.OnScreen(64, 144, 436, 112), hasRating: true),
            parameters.Build(Place.OnScreen(64, 272, 436, 536)),
        };
        screen.Add(categories.Build());
        screen.Add(new SceneObject("holdings") { Place.Fill(), holdings, tokens.Build(Place.OnScreen(1640, 92, 216, 44)) });
        screen.Add(upgrade.Build(Place.OnScreen(1420, 144, 436, 872)));
        screen.Add(new SceneObject("previous") { Place.OnScreen(0, 0, 0, 0), previous, new Hotkey { Key = Key.Q, PadButton = PadButton.LeftShoulder } });
        screen.Add(new SceneObject("next") { Place.OnScreen(0, 0, 0, 0), next, new Hotkey { Key = Key.E, PadButton = PadButton.RightShoulder } });
        screen.Add(KeyHint.Neighbours(64, 820));
        screen.Add(top.Build(LocalizationKey.Upgrade));
        return Motion.Screen(screen);
    }
}
