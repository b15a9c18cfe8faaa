using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using QVX.UI.TimersScreen;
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
        await OpenEngine(player);
    });

    [Address("Gallery/Workshop/UpgradeOther")]
    private static SceneObject[] OtherPart() => Opens(async player =>
    {
        await player.StartNext(Car, UpgradeType.Tires);
        await OpenEngine(player);
    });

    [Address("Gallery/Workshop/UpgradeLimit")]
    private static SceneObject[] OverLimit() => Opens(player =>
    {
        player.Game.GameBalance.PersonalWorkshop.UpgradeSlotMaxUpgrade = 3;
        return OpenEngine(player);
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

    [Address("Gallery/Workshop/Customise")]
    private static SceneObject[] Customise() => Opens(OpenCustomise);

    [Address("Gallery/Workshop/Customise/de")]
    private static SceneObject[] GermanCustomise() => Opens(OpenCustomise, "de");

    [Address("Gallery/Workshop/CustomiseBusy")]
    private static SceneObject[] Styled() => Opens(async player =>
    {
        await Services.UserWorkshop.StartCustomization(player.Car(Car).Id, player.Car(Car).State.Customization with { UnderglowColor = "#22DDFFFF" });
        await OpenCustomise(player);
    });

    [Address("Gallery/Workshop/TimerPopup")]
    private static SceneObject[] TimerPopup() => Opens(OpenTimerPopup);

    [Address("Gallery/Workshop/TimerPopup/de")] private static SceneObject[] GermanTimerPopup() => Opens(OpenTimerPopup, "de");
    [Address("Gallery/Workshop/TimerPopup/ja")] private static SceneObject[] JapaneseTimerPopup() => Opens(OpenTimerPopup, "ja");

    [Address("Gallery/Workshop/Kits")]
    private static SceneObject[] Kits() => OpensLook(look => look.OnChangeModifyParts(CarCustomizePart.BodyKits));

    [Address("Gallery/Workshop/Spoiler")]
    private static SceneObject[] Spoiler() => OpensLook(look =>
    {
        look.OnChangeModifyParts(CarCustomizePart.BodyKits);
        look.OnSelectGroupBodyKit(CarPart.Spoiler);
        look.OnSelectBodyKit(CustomizationVariant.B);
    });

    [Address("Gallery/Workshop/Rims")]
    private static SceneObject[] Rims() => OpensLook(look => look.OnChangeModifyParts(CarCustomizePart.Rims));

    [Address("Gallery/Workshop/RimsOfBrand")]
    private static SceneObject[] RimsOfBrand() => OpensLook(ChooseRim);

    [Address("Gallery/Workshop/Colours")]
    private static SceneObject[] Colours() => OpensLook(look =>
    {
        look.OnChangeModifyParts(CarCustomizePart.StockPaint);
        look.OnSelectStockColor(CustomizationVariant.B);
    });

    [Address("Gallery/Workshop/OwnPaint")]
    private static SceneObject[] OwnPaint() => OpensLook(ChoosePaint);

    [Address("Gallery/Workshop/Underglow")]
    private static SceneObject[] Underglow() => OpensLook(ChooseLight);

    [Address("Gallery/Workshop/Smoke")]
    private static SceneObject[] Smoke() => OpensLook(look =>
    {
        look.OnChangeModifyParts(CarCustomizePart.Smoke);
        look.OnChangeCustomColor(Color.Parse("#9A5BFF"));
    });

    [Address("Gallery/Workshop/Basket")]
    private static SceneObject[] Basket() => OpensLook(FillBasket);

    [Address("Gallery/Workshop/Basket/de")]
    private static SceneObject[] GermanBasket() => OpensLook(FillBasket, "de");

    [Address("Gallery/Workshop/Tuning")]
    private static SceneObject[] Tuning() => Opens(OpenTuning);

    [Address("Gallery/Workshop/Tuning/de")]
    private static SceneObject[] GermanTuning() => Opens(OpenTuning, "de");

    [Address("Gallery/Workshop/TuningPower")]
    private static SceneObject[] TuningPower() => Opens(async player =>
    {
        await TuningScreen.OpenForCar(player.Car(Car).Id);
        TuningScreen.Screen.Presenter.ChangeTab(TuningType.PowerAndTraction);
        TuningScreen.Screen.Presenter.OnPowerTractionSliderChanged(.7f);
    });

    [Address("Gallery/Workshop/TuningNitro")]
    private static SceneObject[] TuningNitro() => Opens(async player =>
    {
        await TuningScreen.OpenForCar(player.Car(Car).Id);
        TuningScreen.Screen.Presenter.ChangeTab(TuningType.Nitro);
    });

    [Address("Gallery/Workshop/TestDrive")]
    private static SceneObject[] TestDrive() => Opens(OpenTestDrive);

    [Address("Gallery/Workshop/TestDrive/de")] private static SceneObject[] GermanTestDrive() => Opens(OpenTestDrive, "de");
    [Address("Gallery/Workshop/TestDrive/ja")] private static SceneObject[] JapaneseTestDrive() => Opens(OpenTestDrive, "ja");

    [Address("Gallery/Workshop/TuningQuestion/de")] private static SceneObject[] GermanQuestion() => Opens(LeaveTuning, "de");
    [Address("Gallery/Workshop/TuningQuestion/ja")] private static SceneObject[] JapaneseQuestion() => Opens(LeaveTuning, "ja");

    [Address("Gallery/Workshop/TestResult")]
    private static SceneObject[] TestResult() => OpensResult(isFirst: false);

    [Address("Gallery/Workshop/TestResult/de")] private static SceneObject[] GermanTestResult() => OpensResult(isFirst: false, "de");
    [Address("Gallery/Workshop/TestResult/ja")] private static SceneObject[] JapaneseTestResult() => OpensResult(isFirst: false, "ja");

    [Address("Gallery/Workshop/TestResultFirst")]
    private static SceneObject[] FirstTestResult() => OpensResult(isFirst: true);

    private static async Task OpenTuning(DemoPlayer player)
    {
        await TuningScreen.OpenForCar(player.Car(Car).Id);
        TuningScreen.Screen.Presenter.OnFinalDriveSliderChanged(4.1f);
    }

    private static async Task OpenTestDrive(DemoPlayer player)
    {
        await OpenTuning(player);
        TuningScreen.Screen.Presenter.OnTestDrive();
    }

    private static async Task LeaveTuning(DemoPlayer player)
    {
        await OpenTuning(player);
        Screens.PopScreen();
    }

    private static async Task OpenTimerPopup(DemoPlayer player)
    {
        await Services.UserWorkshop.StartCustomization(player.Car(Car).Id, player.Car(Car).State.Customization with { UnderglowColor = "#22DDFFFF" });
        await OpenCustomise(player);
        CarCustomizeScreen.Screen.Presenter.OnChangeModifyParts(CarCustomizePart.Rims);
    }

    /// <summary>Opens the result with the car on the strip behind it.</summary>
    private static SceneObject[] OpensResult(bool isFirst, string? language = null) => [.. TitlePlace.Scene(Car, .78f), .. Opens(player => OpenResult(player, isFirst), language)];

    private static async Task OpenResult(DemoPlayer player, bool isFirst)
    {
        var stats = player.Game.CurrentCar!.State.RaceStatsState;
        if (!isFirst) stats.OverallRaceTime = 13.512m;
        var race = new RaceSettings { RaceDistance = Distance.Distance14, HasBurnout = true };
        var opening = TestDriveResultScreen.Open(new(new() { Settings = race, PlayerTime = 13.284f }, new Dictionary<RewardType, ItemArray>(), 0));
        // There was no test drive, so the values that it would have measured are made up.
        (float Before, float Now)[] measured = [(13.512f, 13.284f), (5.034f, 4.918f), (10.588f, 10.412f), (176, 178), (14, 14), (.162f, .184f)];
        var model = TestDriveResultScreen.Screen.Presenter.Model;
        model.StatItems = [.. model.StatItems.Zip(measured, (item, run) => item with { ValueBefore = isFirst ? 0 : run.Before, ValueAfter = run.Now })];
        await opening;
    }

    private static void ChoosePaint(CarCustomizeScreenPresenter look)
    {
        look.OnChangeModifyParts(CarCustomizePart.CustomPaint);
        look.OnChangeCustomColor(Color.Parse("#F2480F"));
        look.OnChangeMaterial(PaintFinishType.METALLIC);
    }

    private static void ChooseLight(CarCustomizeScreenPresenter look)
    {
        ChoosePaint(look);
        look.OnChangeModifyParts(CarCustomizePart.UnderglowLight);
        look.OnChangeCustomColor(Color.Parse("#22DDFF"));
    }

    private static void ChooseRim(CarCustomizeScreenPresenter look)
    {
        ChooseLight(look);
        look.OnChangeModifyParts(CarCustomizePart.Rims);
        look.OnSelectRimBrand("Ceyra");
        look.OnSelectRim("y_7");
    }

    private static void FillBasket(CarCustomizeScreenPresenter look)
    {
        ChooseRim(look);
        look.OnGoodsBasketButton();
    }

    private static SceneObject[] OpensLook(Action<CarCustomizeScreenPresenter> choose, string? language = null) => Opens(async player =>
    {
        await OpenCustomise(player);
        choose(CarCustomizeScreen.Screen.Presenter);
    }, language);

    private static Task OpenCustomise(DemoPlayer player) => CarCustomizeScreen.OpenCar(player.Car(Car), Services.UserWorkshop);
    private static Task OpenUpgrade(DemoPlayer player) => CarUpgradeScreen.Open(player.Car(Car).Id, Services.UserWorkshop);

    /// <summary>Selects the engine. The screen itself begins with a part that can be installed.</summary>
    private static async Task OpenEngine(DemoPlayer player)
    {
        await OpenUpgrade(player);
        CarUpgradeScreen.Screen.Presenter.SetCurrentUpgrade(UpgradeType.Engine);
    }

    private static Task OpenService(DemoPlayer player) => DurabilityScreen.OpenForCar(player.Car(Car).Id, Services.UserWorkshop);

    private static async Task OpenTimers(DemoPlayer player)
    {
        await player.StartNext(Car, UpgradeType.Engine);
        await Services.Club.ClubWorkshopService.StartMaintenance(player.Car("ostrel_vixa").Id, MaintenanceType.Paid);
        await player.StartNext("mizara_kado", UpgradeType.Tires);
        await TimersSkipScreen.Open(isRaceBlocker: true);
    }

    private static SceneObject[] Opens(Func<DemoPlayer, Task> open, string? language = null) =>
    [
        new("page")
        {
            new ScreenOpener
            {
                Open = async () =>
                {
                    if (language is not null) Locales.Selected = Locales.All.First(locale => locale.Code == language);
                    var player = await DemoPlayer.SignIn(Cars);
                    player.Game.PlayerState.Name = "Nova Vale";
                    player.FinishJobs().SetAmount("soft", 1_000_000);
                    await Prepare(player);
                    player.Wear(Car, 38).Wear("ostrel_vixa", 34).SetAmount("soft", 18_460).SetAmount("hard", 42).SetAmount("ticket_division", 7);
                    await open(player);
                },
            },
        },
    ];

    /// <summary>Installs upgrades, as in a car that was driven for a while.</summary>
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
