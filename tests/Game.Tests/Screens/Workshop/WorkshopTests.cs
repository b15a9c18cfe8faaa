using System.Numerics;
using QVX.Cloud.Shared.Aggregate.Events.Nft;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using QVX.UI.TimersScreen.View;
using QVX.UI.TimersScreen;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>Upgrades, repairs and tuning by keyboard only.</summary>
public sealed class WorkshopTests : IDisposable
{
    private readonly WorkshopVisit _visit = new();

    private static CarStateObject Car => Services.User.CurrentCar!;

    public void Dispose() => _visit.Dispose();

    [Fact]
    public void AnUpgradeIsPaidForAndInstalledAndTheNextOneFollows()
    {
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        var model = CarUpgradeScreen.Screen.Presenter.Model;
        var (money, price, power) = (NewPlayerGame.Amount("soft"), model.CurrentUpgrade!.Costs.TotalAmount, Power());
        var first = model.CurrentUpgrade.Balance;

        _visit.Press(Key.Return);
        _visit.Until(() => model.CurrentUpgrade.IsInstalling);
        Assert.Equal(money - price, NewPlayerGame.Amount("soft"));

        _visit.Game.Run(first.InstallDuration.TotalSeconds + 1);
        _visit.Until(() => model.CurrentUpgrade.Balance != first);
        Assert.Equal(("2", UpgradeType.Engine), (model.CurrentUpgrade.InstalledCount, model.CurrentUpgrade.Type));
        Assert.Equal(power.Value + power.Gain, Power().Value); // as announced

        _visit.Press(Key.E);
        _visit.Press(Key.Return); // selects the neighbouring part and installs its upgrade
        _visit.Until(() => model.CurrentUpgrade is { Type: UpgradeType.DriveTrain, IsInstalling: true });
        _visit.Escape();

        (float Value, float Gain) Power()
        {
            model.ParametersModel!.GetStat(CarParameterModel.Stat.Power).GetValue(out var value, out var gain);
            return (value, gain);
        }
    }

    /// <summary>
    /// A gamepad player looks at the next part while another one is being installed, and can install it with a single press as soon as
    /// it is available.
    /// </summary>
    [Fact]
    public void AnUpgradeThatBecomesAvailableIsOnePressAway()
    {
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        var model = CarUpgradeScreen.Screen.Presenter.Model;
        var first = model.CurrentUpgrade!.Balance;
        _visit.Press(Key.Return);
        _visit.Until(() => model.CurrentUpgrade.IsInstalling);
        _visit.Press(Key.E);
        _visit.Game.Run(first.InstallDuration.TotalSeconds + 2);

        _visit.Press(Key.Return);

        _visit.Until(() => model.CurrentUpgrade is { Type: UpgradeType.DriveTrain, IsInstalling: true });
        _visit.Escape();
    }

    /// <summary>
    /// The player waits for the button, with the pointer where it will appear or with a finger on the key. For the same part, it replaces the one
    /// to finish: a press that comes faster than anybody reacts is meant for that.
    /// </summary>
    [Theory]
    [InlineData(UpgradeType.Tires, .2, true), InlineData(UpgradeType.Tires, .2, false)]
    [InlineData(UpgradeType.Engine, .35, true), InlineData(UpgradeType.Engine, .35, false)]
    public void AnUpgradeThatBecomesAvailableCanBePressedAtOnce(UpgradeType next, double reaction, bool byPointer)
    {
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        var place = MiddleOf(CarUpgradeScreen.Screen.View!.Upgrade.Start);
        _visit.Game.Run(Services.UserWorkshop.StartUpgrade(Car.Id, Car.State.UpgradesState.GetSortedUpgrades(UpgradeType.Engine)[0].Name));
        CarUpgradeScreen.Screen.Presenter.SetCurrentUpgrade(next);
        _visit.Until(static () => !Car.State.UpgradesState.IsInstalling());
        _visit.Game.Run(reaction);
        if (byPointer) _visit.Click(place);
        else _visit.Press(Key.Return);
        _visit.Game.Run(1);
        Assert.Equal(next, Car.State.UpgradesState.InstallingUpgrade?.Base.Type);
    }

    [Fact]
    public void IfOnlyAnotherPartIsAffordableItIsOnePressAway()
    {
        UpgradeViewModel[] parts = [.. Enum.GetValues<UpgradeType>().Select(type => new UpgradeCategoryViewModel(type, Car, Services.UserWorkshop).CurrentUpgrade!).OrderBy(part => part.Costs.TotalAmount)];
        var (cheapest, better) = (parts[0], parts[1]);
        Assert.True(cheapest.Type != UpgradeType.Engine && better.Type != UpgradeType.Engine);
        Hold(0);
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        Assert.True(UserInterface.Current.Selected!.IsUsable);
        _visit.Escape();

        Hold(better.Costs.TotalAmount);
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        Assert.Equal(better.Costs.TotalAmount, CarUpgradeScreen.Screen.Presenter.Model.CurrentUpgradeCost.TotalAmount);
        _visit.Escape();

        Hold(cheapest.Costs.TotalAmount);
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        _visit.Press(Key.Return);
        _visit.Until(() => CarUpgradeScreen.Screen.Presenter.Model.CurrentUpgrade is { IsInstalling: true } part && part.Type == cheapest.Type);
        _visit.Escape();

        void Hold(decimal coins) =>
            _visit.Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(NewPlayerGame.Item("soft"), coins - NewPlayerGame.Amount("soft")), "")));
    }

    /// <summary>Each reason has its own text. If several apply, the most relevant one is shown.</summary>
    [Fact]
    public void AnUnavailableUpgradeShowsTheReason()
    {
        var (own, cars) = (Services.UserWorkshop, Services.User.Cars);
        Assert.Equal(UpgradePanelState.Ready, StateOf(UpgradeType.Engine, own));
        Assert.Equal(UpgradePanelState.Starting, StateOf(UpgradeType.Engine, own, isStarting: true));
        Assert.Equal(UpgradePanelState.OverLimit, StateOf(UpgradeType.Engine, Services.Club.ClubWorkshopService)); // without a club

        foreach (var other in cars.Where(car => car != Car)) Start(other, UpgradeType.Engine);
        Assert.Equal(UpgradePanelState.NoFreeBay, StateOf(UpgradeType.Engine, own));
        _visit.Game.Run(60);
        Start(Car, UpgradeType.Tires);
        Assert.Equal((UpgradePanelState.Installing, UpgradePanelState.OtherInstalling), (StateOf(UpgradeType.Tires, own), StateOf(UpgradeType.Engine, own)));

        UpgradePanelState StateOf(UpgradeType type, Q2X.IWorkshopService workshop, bool isStarting = false) =>
            new UpgradeCategoryViewModel(type, Car, workshop).CurrentUpgrade!.GetState(isStarting);

        void Start(CarStateObject car, UpgradeType type) =>
            Assert.Equal(WorkshopSlotPlaceResult.Placed, _visit.Game.Run(own.StartUpgrade(car.Id, car.State.UpgradesState.GetSortedUpgrades(type)[0].Name)));
    }

    /// <summary>In a club, no event tells when the car of another member is done.</summary>
    [Fact]
    public void AnUpgradeCanBeInstalledAsSoonAsABayIsFree()
    {
        foreach (var slot in Services.UserWorkshop.CarSlots!) Services.UserWorkshop.SetSlotHoldUntil(slot.SlotId!, Services.GetTime().AddSeconds(3));
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        var start = CarUpgradeScreen.Screen.View!.Upgrade.Start;
        Assert.False(start.Object.ActiveInHierarchy);
        _visit.Game.Run(4);
        Assert.True(start.Object.ActiveInHierarchy);
    }

    [Theory]
    [InlineData(UpgradeType.Engine)]
    [InlineData(UpgradeType.Q2Z)]
    public void APartShowsHowMuchTimeItGains(UpgradeType type)
    {
        var runs = new CarParametersModel(Car.State, Car.State.UpgradesState.GetSortedUpgrades(type)[0]).DriveQuarterMile();
        var (now, then) = (_visit.Game.Run(runs.Now), _visit.Game.Run(runs.Then));
        Assert.InRange(now - then, .02f, .5f);
    }

    /// <summary>Otherwise the player would select their old car again, although they came to service another one for the next race.</summary>
    [Fact]
    public void TheListOfCarsStillShowsTheChosenCarAfterItsService()
    {
        _visit.Open(CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName));
        var (list, other) = (CarsGarageScreen.Screen.Presenter, Services.User.Cars.First(static car => car != Car));
        list.OnSelectCar(other.Id);
        _visit.Open(DurabilityScreen.OpenForCar(other.Id, Services.UserWorkshop));
        _visit.Press(Key.Escape);
        _visit.Until(static () => Screens.CurrentScreen is CarsGarageScreen { IsActive: true } && Screens.IsInputEnabled);
        Assert.Equal(other, list.Model.CurrentCar);

        _visit.Escape();
        _visit.Open(CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName));
        Assert.Equal(Car, list.Model.CurrentCar);
    }

    /// <summary>Without a car, even for a frame, the garage would be cleared and the car built again.</summary>
    [Fact]
    public void TheCarStaysInTheGarageWhileAPageOpens()
    {
        var openCars = () => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName);
        Func<Task>[] pages =
        [
            openCars, openCars, () => CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop), () => CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop),
            () => TuningScreen.OpenForCar(Car.Id), () => DurabilityScreen.OpenForCar(Car.Id, Services.UserWorkshop),
        ];
        foreach (var open in pages)
        {
            var opening = open();
            _visit.Until(() =>
            {
                Assert.Equal(Car.Id, Q2X.Dealer.CarPlatform.GetCurrentCar()?.ObjectId);
                return opening.IsCompleted;
            });
            if (Screens.CurrentScreen is CarsGarageScreen cars) cars.Presenter.OnSelectCar(Services.User.Cars.First(static car => car != Car).Id);
            _visit.Escape();
        }
    }

    [Fact]
    public void TheBayOfAFinishedUpgradeIsFreeEvenIfTheResponseIsLost()
    {
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        var (presenter, model) = (CarUpgradeScreen.Screen.Presenter, CarUpgradeScreen.Screen.Presenter.Model);
        _visit.Press(Key.Return);
        _visit.Until(() => model.CurrentUpgrade!.IsInstalling && !model.IsWaitingForUpgradeStart);
        Assert.Equal(model.CurrentUpgrade!.AllBays - 1, model.CurrentUpgrade.FreeBays);

        _visit.Game.Link.OnCall = static _ => Fault.ResponseLost;
        presenter.OnSkipUpgradeTimer();
        _visit.Until(() => !Car.State.UpgradesState.IsInstalling());
        Assert.Equal(model.CurrentUpgrade.AllBays, model.CurrentUpgrade.FreeBays);
    }

    /// <summary>The garage and the club's page count the bays, too.</summary>
    [Fact]
    public void TheBayOfAFinishedServiceIsFreeOnAllPagesEvenIfTheResponseIsLost()
    {
        _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.1, Car.Id, "")));
        _visit.Game.Run(Services.UserWorkshop.StartMaintenance(Car.Id, MaintenanceType.Paid));
        var free = CountFree();

        _visit.Game.Link.OnCall = static _ => Fault.ResponseLost;
        TimerSkip.End(SharedClient.TimersSkipHelper.GetCarHeldSlot()!).Forget();
        _visit.Until(() => !Car.State.DurabilityState.IsInMaintenance);
        Assert.Equal(free + 1, CountFree());

        static int CountFree() => Services.UserWorkshop.CarSlots!.GetFreeSlotsCount(WorkshopSlotType.Maintenance, Services.GetTime());
    }

    /// <summary>The next job may end before the finished one would have.</summary>
    [Theory]
    [InlineData(Fault.None)]
    [InlineData(Fault.ResponseLost)]
    public void TheBayOfAFinishedJobStaysFreeWhileTheCarIsInTheClub(Fault fault)
    {
        _visit.Game.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) }));
        Assert.True(_visit.Game.Run(Services.Club.JoinClub("TORQ")));
        _visit.Game.Run(Services.Club.AwaitInit());
        Service(.1, Services.UserWorkshop);
        _visit.Game.Link.OnCall = _ => fault;
        TimerSkip.End(SharedClient.TimersSkipHelper.GetCarHeldSlot()!).Forget();
        _visit.Until(() => !Car.State.DurabilityState.IsInMaintenance);
        _visit.Game.Link.OnCall = static _ => Fault.None;
        _visit.Game.Run(2);

        Service(.9, Services.Club.ClubWorkshopService);
        Assert.True(Car.State.DurabilityState.IsInMaintenance);
        Assert.All(Services.UserWorkshop.CarSlots!, static slot => Assert.False(slot.IsHold(Services.GetTime())));

        void Service(double durability, Q2X.IWorkshopService workshop)
        {
            _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(durability, Car.Id, "")));
            Assert.Equal(WorkshopSlotPlaceResult.Placed, _visit.Game.Run(workshop.StartMaintenance(Car.Id, MaintenanceType.Paid)));
        }
    }

    /// <summary>The error handler reports the lost connection.</summary>
    [Fact]
    public void AnUpgradeThatStartsWithALostResponseIsNotReportedAsRefused()
    {
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        _visit.Game.Link.OnCall = _ => Fault.ResponseLost;
        _visit.Press(Key.Return);
        _visit.Until(() => _visit.Game.Errors is not []);
        _visit.Game.Link.OnCall = _ => Fault.None;

        _visit.Until(() => CarUpgradeScreen.Screen.Presenter.Model is { IsWaitingForUpgradeStart: false, CurrentUpgrade.IsInstalling: true });
        Assert.Same(CarUpgradeScreen.Screen, Screens.CurrentScreen);
        _visit.Until(() => CarUpgradeScreen.Screen.Presenter.Model.CurrentUpgrade is { } upgrade && upgrade.FreeBays == upgrade.AllBays - 1);
    }

    /// <summary>The new time appears some frames later, because it is simulated on another thread.</summary>
    [Fact]
    public void TheQuarterMileOfTheLastCarIsNotShownForTheNextOne()
    {
        _visit.Open(CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop));
        var time = CarUpgradeScreen.Screen.Object.GetAllBelow<NumberLabel>().Single(static figure => figure.Object.Parent!.Name == "quarter mile");
        _visit.Until(() => time.Number.Any(char.IsDigit));
        var last = time.Number;
        _visit.Escape();

        CarUpgradeScreen.Open(Services.User.Cars.First(static car => car != Car).Id, Services.UserWorkshop).Forget();
        _visit.Until(() => CarUpgradeScreen.Screen.IsActive);
        Assert.NotEqual(last, time.Number);
    }

    [Fact]
    public void AWornCarIsRepairedAndTheRemainingTimeCanBePaidFor()
    {
        _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.29, Car.Id, "")));
        _visit.Open(DurabilityScreen.OpenForCar(Car.Id, Services.UserWorkshop));
        var model = DurabilityScreen.Screen.Presenter.Model;
        var (money, gems, price) = (NewPlayerGame.Amount("soft"), NewPlayerGame.Amount("hard"), model.MaintenanceCost.Amount);
        Assert.Equal(29, model.Percent); // the exact value is slightly below, and must not be truncated

        _visit.Game.Run(.6); // the button that pays ignores a double press
        _visit.Press(Key.Return);
        _visit.Until(() => model.MaintenanceType == MaintenanceType.Paid);
        Assert.Equal(money - price, NewPlayerGame.Amount("soft"));
        _visit.Press(Key.Return); // a second press must not spend gems
        Assert.Equal((MaintenanceType.Paid, gems), (model.MaintenanceType, NewPlayerGame.Amount("hard")));
        PayWithGems(DurabilityScreen.Screen.View!.Repair.Running.Skip);
        _visit.Game.Run(1);
        Assert.Equal((false, MaintenanceType.None, true), (model.IsWaiting, model.MaintenanceType, model.IsFullDurability));
        Assert.True(NewPlayerGame.Amount("hard") < gems);
        _visit.Escape();
    }

    [Fact]
    public void WhileTheWorkshopHasNotAnsweredAnotherCarCanBeServiced()
    {
        CarStateObject[] cars = [Car, Services.User.Cars.First(static car => car != Car)];
        foreach (var car in cars) _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.5, car.Id, "")));
        _visit.Game.Run(1);
        _visit.Game.Link.IsStalled = true;
        foreach (var car in cars)
        {
            _visit.Open(DurabilityScreen.OpenForCar(car.Id, Services.UserWorkshop));
            Assert.False(DurabilityScreen.Screen.Presenter.Model.IsWaiting);
            _visit.Game.Run(.6);
            _visit.Press(Key.Return);
            _visit.Game.Run(.1);
            Assert.True(DurabilityScreen.Screen.Presenter.Model.IsWaiting);
            _visit.Press(Key.Escape);
            _visit.Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        }
        _visit.Game.Link.IsStalled = false;
        _visit.Game.Run(1);
        Assert.All(cars, static car => Assert.Equal(MaintenanceType.Paid, car.State.DurabilityState.MaintenanceType));
    }

    [Fact]
    public void TheConditionRisesInEachFrameOfAService()
    {
        _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.96, Car.Id, "")));
        _visit.Game.Run(Services.UserWorkshop.StartMaintenance(Car.Id, MaintenanceType.Paid));
        var text = GarageScreen.Screen.Object.GetBelow<UIBasicDurability>()!.Object.GetAllBelow<Label>().Single(static label => label.Text.Contains('%'));
        using var recorder = new PageRecorder();
        _visit.Until(() => text.Text == "100%");
        _visit.Game.Run(1);
        Assert.Empty(recorder.Faults);
    }

    /// <summary>The second press was meant for the question.</summary>
    [Theory, InlineData(.2), InlineData(.4)]
    public void ADoublePressOnTheQuestionAboutARepairDoesNotPayForOne(double pause)
    {
        _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(0, Car.Id, "")));
        var coins = NewPlayerGame.Amount("soft");
        Assert.False(SharedClient.UIRaceHelper.CanStartRaceForCar(Car.State));
        _visit.WaitForQuestion();
        _visit.Press(Key.Return);
        _visit.Game.Run(pause);
        _visit.Press(Key.Return);
        _visit.Game.Run(2);
        Assert.IsType<DurabilityScreen>(Screens.CurrentScreen);
        Assert.Equal(coins, NewPlayerGame.Amount("soft"));
    }

    [Fact]
    public void FromAWornOutCarTheServiceIsOnePressAway()
    {
        _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(0, Car.Id, "")));
        Assert.False(SharedClient.UIRaceHelper.CanStartRaceForCar(Car.State));
        _visit.WaitForQuestion();
        _visit.Press(Key.Return);
        _visit.Until(() => Screens.CurrentScreen is DurabilityScreen { IsActive: true });
        Assert.Equal(Car, DurabilityScreen.Screen.Presenter.Model.Car);
    }

    [Fact]
    public void ACarThatIsForSaleCannotRace()
    {
        Car.State.Lock(true);
        Assert.False(SharedClient.UIRaceHelper.CanStartRaceForCar(Car.State));
        _visit.Until(static () => InfoPopup.Screen.IsActive);
    }

    /// <summary>The key press was meant for the page, so it must not start a race once the message has disappeared.</summary>
    [Fact]
    public void AfterAMessageAndTheEndOfARepairTheSelectionIsWhereItWas()
    {
        _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.9, Car.Id, "")));
        _visit.Game.Run(Services.UserWorkshop.StartMaintenance(Car.Id, MaintenanceType.Paid));
        foreach (var key in (ReadOnlySpan<Key>)[Key.Left, Key.Left, Key.Left]) _visit.Press(key);
        _visit.Press(Key.Return);
        _visit.Until(() => InfoPopup.Screen.IsActive);
        _visit.Until(() => !InfoPopup.Screen.IsActive);
        _visit.Game.Run(Car.State.DurabilityState.RemainingMaintenanceTime.TotalSeconds + 1);

        _visit.Press(Key.Return);

        _visit.Until(() => Screens.CurrentScreen is CarCustomizeScreen { IsActive: true });
    }

    [Fact]
    public void TheListOfJobsClosesWithItsLastCar()
    {
        _visit.Game.Run(Services.UserWorkshop.StartUpgrade(Car.Id, Car.State.AllAvailableToInstallUpgrades.First().Name));
        _visit.Open(TimersSkipScreen.Open(isRaceBlocker: true));
        Assert.True(TimersSkipScreen.Screen.Presenter.Model.TimersSkip is [{ IsCurrentSelectedCar: true }]);
        var work = TimersSkipScreen.Screen.Object.GetBelow<TimersSkipItemView>()!;
        Input.Feed(InputEvent.Resize(1440, 1080));
        _visit.Game.Run(.6);
        Assert.Equal(1440 - 260, work.Rect.GetWorldBounds().Max.Y, 1f); // directly below the notice, also in a high window
        using var recorder = new PageRecorder();
        PayWithGems(work.Skip);
        _visit.Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });
        Assert.False(Car.State.UpgradesState.IsInstalling());
        Assert.Empty(recorder.Faults);
    }

    [Fact]
    public void TheListSaysThatTheCarIsBusyOnlyUntilItCanRace()
    {
        var other = Services.User.Cars.First(static car => car != Car);
        foreach (var car in (ReadOnlySpan<CarStateObject>)[other, Car])
            _visit.Game.Run(Services.UserWorkshop.StartUpgrade(car.Id, car.State.AllAvailableToInstallUpgrades.First().Name));
        _visit.Open(TimersSkipScreen.Open(isRaceBlocker: true));
        var (reason, work) = (TimersSkipScreen.Screen.Object.GetBelow<ReasonBox>()!, TimersSkipScreen.Screen.Object.GetBelow<TimersSkipItemView>()!);
        Assert.True(reason.Object.ActiveSelf);
        PayWithGems(work.Skip);
        _visit.Game.Run(1);
        Assert.Equal((other, false), (TimersSkipScreen.Screen.Presenter.Model.TimersSkip.Single().CarStateObject, reason.Object.ActiveSelf));
    }

    /// <summary>The next purchase appears where the button was that would have finished the job early.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APressOnFinishThatComesTooLateBuysNothing(bool isUpgrade)
    {
        _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.55, Car.Id, "")));
        _visit.Game.Run(isUpgrade
            ? Services.UserWorkshop.StartUpgrade(Car.Id, Car.State.AllAvailableToInstallUpgrades.First().Name)
            : Services.UserWorkshop.StartMaintenance(Car.Id, MaintenanceType.Free));
        _visit.Open(isUpgrade ? CarUpgradeScreen.Open(Car.Id, Services.UserWorkshop) : DurabilityScreen.OpenForCar(Car.Id, Services.UserWorkshop));
        var (finish, money) = (isUpgrade ? CarUpgradeScreen.Screen.View!.Upgrade.Skip : DurabilityScreen.Screen.View!.Repair.Running.Skip, NewPlayerGame.Amount("soft"));
        var place = MiddleOf(finish);
        UserInterface.Current.Select(Screens.CurrentScreen!.Object.GetBelow<TopWidget>()!.View!.BackButton); // as after the button that started the job has disappeared
        _visit.Until(() => !finish.Object.ActiveInHierarchy);
        _visit.Click(place);
        _visit.Game.Run(1);
        Assert.Equal(money, NewPlayerGame.Amount("soft"));

        _visit.Click(place);
        _visit.Game.Run(1);
        Assert.True(NewPlayerGame.Amount("soft") < money);
    }

    /// <summary>On a slow connection, the second press comes before the first one was paid.</summary>
    [Fact]
    public void APlayerWhoseGemsAreGoneBeforeASecondJobIsFinishedIsTold()
    {
        var cars = Services.User.Cars.Take(2).ToArray();
        foreach (var car in cars) _visit.Game.Run(Services.UserWorkshop.StartUpgrade(car.Id, car.State.AllAvailableToInstallUpgrades.First().Name));
        var jobs = cars.Select(static car => SharedClient.TimersSkipHelper.GetCarHeldSlot(car.Id)!).ToArray();
        var price = jobs.Select(static job => SharedTimersSkipHelper.GetSkipCost(job.HoldUntil - Services.GetTime(), Services.Balance.TimersSkipBalance)).MaxBy(static price => price.Amount)!;
        _visit.Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new(price.Item, price.Amount - Services.User.Inventory!.GetAmount(price.Item!)), "")));

        var finished = Task.WhenAll(jobs.Select(TimerSkip.End));
        _visit.Until(() => finished.IsCompleted);
        Assert.Equal([true, false], finished.Result);
        _visit.Until(static () => InfoPopup.Screen.IsActive);
    }

    /// <summary>The other cars move up. The player clicks in the same place, or where the second car was.</summary>
    [Theory, InlineData(0, .2), InlineData(1, .35)]
    public void AQuickSecondClickInTheListOfJobsFinishesNoOtherCar(int row, double pause)
    {
        foreach (var car in Services.User.Cars)
            _visit.Game.Run(Services.User.Execute(new AdminSetDurabilityCommand(.1, car.Id, "")));
        foreach (var car in Services.User.Cars.Take(2)) _visit.Game.Run(Services.UserWorkshop.StartMaintenance(car.Id, MaintenanceType.Paid));
        var last = Services.User.Cars.ElementAt(2);
        _visit.Game.Run(Services.UserWorkshop.StartCustomization(last.Id, last.State.Customization with { UnderglowColor = "#22DDFFFF" }));
        _visit.Open(TimersSkipScreen.Open(isRaceBlocker: false));
        _visit.Game.Run(.6);
        Vector2[] places = [.. TimersSkipScreen.Screen.Object.GetAllBelow<TimersSkipItemView>().Select(static work => MiddleOf(work.Skip))];
        Assert.Equal(3, places.Length);
        _visit.Click(places[0]);
        _visit.Game.Run(pause);
        _visit.Click(places[row]);
        _visit.Game.Run(.5);
        Assert.Equal(2, Services.User.Cars.Count(static car => WorkshopJob.Of(car.State) is not null));
    }

    private static Vector2 MiddleOf(UiComponent button)
    {
        var (min, max) = (button.Rect.GetWorldBounds().Min, button.Rect.GetWorldBounds().Max);
        return new((min.X + max.X) / 2, (min.Y + max.Y) / 2);
    }

    /// <summary>Presses a button that is never selected by default.</summary>
    private void PayWithGems(SkipButton button)
    {
        _visit.Game.Run(.6);
        UserInterface.Current.Select(button.Button);
        _visit.Press(Key.Return);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NitroHasTheSameFigureInTheShopAndInTheTuning(bool isMetric)
    {
        Services.Settings.IsMetric = isMetric;
        var nitro = Car.State.UpgradesState.GetSortedUpgrades(UpgradeType.Q2Z)[0];
        _visit.Game.Run(Services.UserWorkshop.StartUpgrade(Car.Id, nitro.Name));
        _visit.Game.Run(nitro.InstallDuration.TotalSeconds + 1);

        _visit.Open(TuningScreen.OpenForCar(Car.Id));

        var bought = new CarParametersModel(Car.State, null).GetStat(CarParameterModel.Stat.Nitro).Value;
        Assert.InRange(bought, 1, 1000);
        Assert.Equal(bought, TuningScreen.Screen.Presenter.Model.TuningNitroModel.Power, 1f);
    }

    /// <summary>The top bar leads from the tuning to other screens and back.</summary>
    [Fact]
    public void ATuningThatWasSavedOnTheWayToTheSettingsCannotBeReset()
    {
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        var (presenter, settings) = (TuningScreen.Screen.Presenter, SettingsScreen.Screen);
        presenter.ChangeTab(TuningType.PowerAndTraction);
        presenter.OnPowerTractionSliderChanged(.7f);
        Assert.True(presenter.Model.CanReset);
        SettingsScreen.Open().Forget();
        _visit.WaitForQuestion();
        _visit.Press(Key.Return);
        _visit.Until(() => settings is { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        _visit.Press(Key.Escape);
        _visit.Until(() => Screens.CurrentScreen is TuningScreen { IsActive: true, Planimator.Playing: false });
        Assert.Equal((.7f, false, false), (presenter.Model.PowerTractionModel.Position, presenter.Model.IsUnsaved, presenter.Model.CanReset));
    }

    [Fact]
    public void ATunedCarHasTheSamePowerAndGripOnItsCard()
    {
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        TuningScreen.Screen.Presenter.ChangeTab(TuningType.PowerAndTraction);
        TuningScreen.Screen.Presenter.OnPowerTractionSliderChanged(0);
        var editor = TuningScreen.Screen.Object.GetBelow<TuningPowerTractionView>()!.Object;
        string[] tuned = [.. editor.GetAllBelow<NumberLabel>().Select(static figure => figure.Number)];
        _visit.Press(Key.Escape);
        _visit.WaitForQuestion();
        _visit.Press(Key.Return);
        _visit.Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });

        var card = GarageScreen.Screen.Object.GetBelow<CarDescriptionView>()!;
        Assert.Equal((tuned[0], tuned[1]), (card.Stats[1].Figure.Number, card.Stats[3].Figure.Number));
    }

    [Fact]
    public void OnlyAChangedTuningCanBeResetToFactoryValues()
    {
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        var presenter = TuningScreen.Screen.Presenter;
        foreach (var (type, change) in (((TuningType, Action<float>)[])[(TuningType.FinalDrive, presenter.OnFinalDriveSliderChanged), (TuningType.FinalDrive, gear => presenter.OnGearSliderChanged(0, gear)), (TuningType.PowerAndTraction, presenter.OnPowerTractionSliderChanged)]))
        {
            presenter.ChangeTab(type);
            Assert.False(presenter.Model.CanFactoryReset);
            change(.7f);
            Assert.True(presenter.Model.CanFactoryReset);
            _visit.Press(Key.F);
            Assert.False(presenter.Model.CanFactoryReset);
        }
    }

    /// <summary>Saving stores every type of tuning, also those that the player has not changed.</summary>
    [Theory]
    [InlineData(Key.F)]
    [InlineData(Key.Right, Key.Left)]
    public void TheFinalDriveOfTheModelDoesNotCountAsUnsaved(params Key[] keys)
    {
        Services.User.ApplyTunings(Car.State);
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        _visit.Game.Run(.1);
        foreach (var key in keys) _visit.Press(key);
        Assert.False(TuningScreen.Screen.Presenter.Model.IsUnsaved);
    }

    /// <summary>Each type of tuning has a command of its own. A lost call is repeated three times.</summary>
    /// <param name="first">The number of the first call that is lost.</param>
    [Theory]
    [InlineData(1, int.MaxValue)]
    [InlineData(0, 4)]
    public void ATuningIsSavedCompletelyIfOneOfItsCommandsArrives(int first, int count)
    {
        var (gearbox, calls) = (Car.State.GetTuningState<CarTuningGearboxState>()!, 0);
        gearbox.SetTuningValue(gearbox.Balance!.FinalDriveMax);
        Car.State.GetTuningState<CarTuningNitroState>()!.SetTuningValue(.3f);
        Car.State.GetTuningState<CarTuningPowerTractionState>()!.SetTuningValue(.4f);
        _visit.Game.Link.OnCall = _ => calls++ - first is >= 0 and var lost && lost < count ? Fault.Lost : Fault.None;
        Services.User.ApplyTunings(Car.State);
        _visit.Game.Run(30);

        _visit.Game.Link.OnCall = static _ => Fault.None;
        _visit.Game.Run(Services.User.ReloadUser());
        Assert.Equal([gearbox.Balance.FinalDriveMax, .3f, .4f], CarTuningState.GetTuningStateTypes().Select(static type => Car.State.GetTuningState(type)!.GetValue()));
    }

    /// <summary>The focus never leaves the sliders.</summary>
    [Fact]
    public void TheExplanationOfATuningOpensWithoutTheMouse()
    {
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        Input.Feed(new InputEvent(InputKind.PadDown) { PadButton = PadButton.RightStick });
        _visit.Game.Step();
        Input.Feed(new InputEvent(InputKind.PadUp) { PadButton = PadButton.RightStick });
        _visit.Until(() => Screens.CurrentScreen is MsgPopup { IsActive: true });
    }

    [Fact]
    public void ATuningPreviewSurvivesAReloadOfThePlayer()
    {
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        _visit.Game.Run(.1);
        _visit.Press(Key.Right);
        var (before, model) = (Car.State, TuningScreen.Screen.Presenter.Model);
        Assert.True(model.IsUnsaved);
        var tried = model.FinalDriveModel.CurrentFinalDriveValue;

        _visit.Game.Run(Services.User.ReloadUser());
        _visit.Game.Run(.2);

        Assert.NotSame(before, Car.State);
        Assert.True(model.IsUnsaved);
        Assert.Equal(tried, model.FinalDriveModel.CurrentFinalDriveValue, .0001f);
    }

    /// <summary>A car that is listed on the publisher's market can be sold at any time.</summary>
    [Fact]
    public void TheQuestionAboutATuningCanBeAnsweredAlsoIfTheCarWasSoldMeanwhile()
    {
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        _visit.Game.Run(.1);
        _visit.Press(Key.Right);
        _visit.Press(Key.Escape);
        _visit.WaitForQuestion();
        Services.User.Aggregate!.NftItemSold(new(Car.Id, NftItemType.Car));
        _visit.Press(Key.Return);
        _visit.Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });
    }

    /// <summary>The back key only closes the question and keeps the preview.</summary>
    /// <param name="answer">The keys that answer whether the car keeps the tuning.</param>
    [Theory]
    [InlineData(true, Key.Return)]
    [InlineData(false, Key.Left, Key.Return)]
    public void LeavingKeepsOrDiscardsTheTuning(bool isKept, params Key[] answer)
    {
        _visit.Open(TuningScreen.OpenForCar(Car.Id));
        var (model, gearbox) = (TuningScreen.Screen.Presenter.Model, Car.State.GetTuningState<CarTuningGearboxState>()!);
        _visit.Game.Run(.1);
        Assert.False(model.IsUnsaved);
        _visit.Press(Key.Right);
        Assert.True(model.IsUnsaved);
        Assert.Equal(model.FinalDriveModel.DefaultFinalDriveValue + .01f, model.FinalDriveModel.CurrentFinalDriveValue, .0001f);
        var speed = model.FinalDriveModel.MaxSpeed;

        Ask();
        _visit.Press(Key.Escape);
        _visit.Until(() => Screens.CurrentScreen is TuningScreen && Screens.IsInputEnabled);
        Assert.True(gearbox.IsDirty());

        Ask();
        foreach (var key in answer) _visit.Press(key);
        _visit.Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });
        _visit.Game.Run(1);
        Assert.Equal(isKept, Car.State.GetTuningState<CarTuningGearboxState>()!.HasValue());
        Assert.False(gearbox.IsDirty());
        Assert.True(speed > 0);

        void Ask()
        {
            _visit.Press(Key.Escape);
            _visit.WaitForQuestion();
        }
    }
}
