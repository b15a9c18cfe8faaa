using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>What is done to a car: upgrades, service, looks, tuning. The last part of some addresses is a language.</summary>
internal static class WorkshopPages
{
    private const string Car = "selvane_aurel";

    private static readonly string[] Cars = [Car, "mizara_kado", "ravnik_skarn", "ostrel_vixa", "kettra_boxen"];

    [Address("Gallery/Workshop/Upgrade")]
    private static SceneObject[] Upgrade() => Opens(OpenUpgrade);

    [Address("Gallery/Workshop/Upgrade/de")]
    private static SceneObject[] GermanUpgrade() => Opens(OpenUpgrade, "de");

    [Address("Gallery/Workshop/UpgradeInstalling")]
    private static SceneObject[] Installing() => Opens(async player =>
    {
        await player.StartNext(Car, UpgradeType.Engine);
        await OpenUpgrade(player);
    });

    [Address("Gallery/Workshop/UpgradeFull")]
    private static SceneObject[] NoBay() => Opens(async player =>
    {
        await player.StartNext("mizara_kado", UpgradeType.Engine);
        await player.StartNext("ostrel_vixa", UpgradeType.Engine);
        await OpenUpgrade(player);
    });

    [Address("Gallery/Workshop/UpgradeDone")]
    private static SceneObject[] AllInstalled() => Opens(async player =>
    {
        for (var step = 0; step < 5; step++) await player.Install(Car, UpgradeType.Engine);
        await OpenUpgrade(player);
    });

    [Address("Gallery/Workshop/UpgradeOther")]
    private static SceneObject[] OtherPart() => Opens(async player =>
    {
        await player.StartNext(Car, UpgradeType.Tires);
        await OpenUpgrade(player);
        CarUpgradeScreen.Screen.Presenter.OnSelectCategory(UpgradeType.Engine);
    });

    [Address("Gallery/Workshop/Service")]
    private static SceneObject[] Service() => Opens(OpenService);

    [Address("Gallery/Workshop/Service/de")]
    private static SceneObject[] GermanService() => Opens(OpenService, "de");

    [Address("Gallery/Workshop/ServiceRunning")]
    private static SceneObject[] Serviced() => Opens(async player =>
    {
        await Services.UserWorkshop.StartMaintenance(player.Car(Car).Id, MaintenanceType.Paid);
        player.Now += TimeSpan.FromSeconds(18);
        await OpenService(player);
    });

    [Address("Gallery/Workshop/ServiceWorn")]
    private static SceneObject[] Worn() => Opens(player => OpenService(player.Wear(Car, 0)));

    [Address("Gallery/Workshop/ServiceNew")]
    private static SceneObject[] LikeNew() => Opens(player => OpenService(player.Wear(Car, 100)));

    [Address("Gallery/Workshop/Timers")]
    private static SceneObject[] Timers() => Opens(OpenTimers);

    [Address("Gallery/Workshop/Timers/de")]
    private static SceneObject[] GermanTimers() => Opens(OpenTimers, "de");

    private static Task OpenUpgrade(DemoPlayer player) => CarUpgradeScreen.Open(player.Car(Car).Id, Services.UserWorkshop);
    private static Task OpenService(DemoPlayer player) => DurabilityScreen.OpenForCar(player.Car(Car).Id, Services.UserWorkshop);

    private static async Task OpenTimers(DemoPlayer player)
    {
        await player.StartNext(Car, UpgradeType.Engine);
        await Services.Club.ClubWorkshopService.StartMaintenance(player.Car("ostrel_vixa").Id, MaintenanceType.Paid);
        await player.StartNext("mizara_kado", UpgradeType.Tires);
        await TimersSkipScreen.Open(isRaceBlocker: true);
    }

    private static SceneObject[] Opens(Func<DemoPlayer, Task> open, string language = "en") =>
    [
        new("page")
        {
            new OpensScreen
            {
                Open = async () =>
                {
                    Locales.Selected = Locales.All.First(locale => locale.Code == language);
                    var player = await DemoPlayer.SignIn(Cars);
                    player.Context.PlayerState.Name = "Nova Vale";
                    player.Rest().Hold("soft", 1_000_000);
                    await Prepare(player);
                    player.Wear(Car, 38).Wear("ostrel_vixa", 34).Hold("soft", 18_460).Hold("hard", 42).Hold("ticket_division", 7);
                    await open(player);
                },
            },
        },
    ];

    /// <summary>A car that somebody has driven for a while.</summary>
    private static async Task Prepare(DemoPlayer player)
    {
        UpgradeType[] installed =
        [
            UpgradeType.Engine, UpgradeType.Engine, UpgradeType.Engine, UpgradeType.DriveTrain, UpgradeType.DriveTrain, UpgradeType.DriveTrain,
            UpgradeType.Tires, UpgradeType.Q2Z,
        ];
        foreach (var type in installed) await player.Install(Car, type);
    }
}
