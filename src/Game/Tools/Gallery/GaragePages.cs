using Q2X.Dealer;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Home, garage, dealer and a new car, each over its own place.</summary>
internal static class GaragePages
{
    private static readonly string[] Cars = ["selvane_aurel", "mizara_kado", "ravnik_skarn", "ostrel_vixa", "kettra_boxen"];

    [Address("Gallery/Garage/Home")]
    private static SceneObject[] Home() => Opens(static () =>
    {
        Services.User.Game.GrantedUnlocks.Add("clubs"); // the player is in one
        return MainScreen.Open();
    });

    /// <summary>For a player who has signed in with the publisher.</summary>
    [Address("Gallery/Garage/Home/Account")]
    private static SceneObject[] HomeWithAccount() => Home(new("", "3f7a9c1e-5b20-4d1e-9e0c-2a61f0b7d935"));

    /// <summary>For a player whose publisher account is not verified yet, because it still needs their address.</summary>
    [Address("Gallery/Garage/Home/Unverified")]
    private static SceneObject[] HomeUnverified() => Home(new("3f7a9c1e-5b20-4d1e-9e0c-2a61f0b7d935", ""));

    [Address("Gallery/Garage/Home/Guest")]
    private static SceneObject[] HomeOfGuest() => Home(OrvaneAccount.Empty);

    [Address("Gallery/Garage/Hub")]
    private static SceneObject[] Hub() => Opens(static () => GarageScreen.Open());

    [Address("Gallery/Garage/Busy")]
    private static SceneObject[] Busy() => Opens(static () => GarageScreen.Open(), busy: "selvane_aurel");

    [Address("Gallery/Garage/MyCars")]
    private static SceneObject[] MyCars() => Opens(static () => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName));

    /// <summary>Cards show the player's own paint and parts, and which car is a collector's piece.</summary>
    [Address("Gallery/Garage/OwnLooks")]
    private static SceneObject[] OwnLooks() => Opens(static () =>
    {
        (string Paint, PaintFinishType Finish)[] looks = [("#FFB52EFF", PaintFinishType.MATTE), ("#2BD9FFFF", PaintFinishType.PEARL), ("#8A1FC8FF", PaintFinishType.METALLIC)];
        foreach (var (car, look) in Services.User.Cars.Zip(looks))
            car.State.Customization = car.State.Customization with { PaintColor = look.Paint, PaintMaterial = look.Finish, BodyKits = new() { Spoiler = CustomizationVariant.A } };
        Services.User.CurrentCar!.State.IsTokenized = true;
        return CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName);
    });

    [Address("Gallery/Garage/Dealer")]
    private static SceneObject[] Dealer() => Opens(static () => CarDealerScreen.OpenCarDealer(reloadCars: true));

    /// <summary>The player's first car of the next class.</summary>
    [Address("Gallery/Garage/Dealer/Buy")]
    private static SceneObject[] BuyCar() => Opens(
        static async () =>
        {
            await Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(2, 1, 1) });
            await CarDealerScreen.OpenCarDealer(reloadCars: true, Services.User.Game.GameBalance.GetCarByAssetName("mizara_kado").CarClass);
            CarDealerScreen.GetPresenter().OnBuyCarButton();
        }, cars: ["kettra_boxen"]);

    [Address("Gallery/Garage/FirstCar")]
    private static SceneObject[] FirstCar() => Opens(static () => CarDealerScreen.OpenCarDealer(reloadCars: true), cars: []);

    [Address("Gallery/Garage/NewCar")]
    private static SceneObject[] NewCar() => Opens(static () => CarUnlockScreen.Open(), cars: ["stallard_hacksaw"]);

    [Address("Gallery/Garage/Smoke")]
    private static SceneObject[] Smoke() => Opens(static async () =>
    {
        await SceneLoader.Load(SceneLoader.WorkshopSceneName, unloadScreens: true, autoCloseLoadingScreen: true);
        Scenes.Find<FreeLookAxisPresetSetter>()!.SetValue("Smoke");
        var machine = Scenes.Find<GarageSmokeMachine>()!;
        machine.SetStart(true);
        machine.ChangeColor(Color.Parse("#2BD9FF").WithAlpha(.3f));
    });

    private static SceneObject[] Home(OrvaneAccount account) => Opens(() =>
    {
        ((DemoPlayer)Services.User).HasPublisher = true;
        Services.User.Game.PlayerContext.OrvaneAccount = account;
        return MainScreen.Open();
    });

    private static SceneObject[] Opens(Func<Task> open, string[]? cars = null, string busy = "mizara_kado") =>
    [
        new("page")
        {
            new ScreenOpener
            {
                Open = async () =>
                {
                    var player = await DemoPlayer.SignIn(cars ?? Cars);
                    if (cars is []) player.Game.Cars.Clear();
                    player.Game.PlayerState.Name = "Nova Vale";
                    player.FinishJobs();
                    if (cars is null)
                    {
                        player.Wear("ostrel_vixa", 34).Wear("selvane_aurel", 86).Wear("kettra_boxen", 0).Wear("mizara_kado", 50);
                        player.SetAmount("soft", 1_000_000);
                        await Services.UserWorkshop.StartMaintenance(player.Car(busy).Id, MaintenanceType.Paid);
                        player.Car("ravnik_skarn").State.Lock(true);
                    }
                    player.SetAmount("soft", 18_460).SetAmount("hard", 42).SetAmount("ticket_division", 7);
                    await player.Execute(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey));
                    await open();
                },
            },
        },
    ];
}
