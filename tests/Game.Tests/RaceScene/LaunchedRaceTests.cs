using QVX.BackEnd;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Utilities;
using QVX.Net;
using QVX.Race;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using QVX.Tutorial;
using QVX.UI;
using SharedClient;
using Vantra;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

/// <summary>
/// Races from the menus to their rewards, with a real back end, driven by keyboard. Those on race servers, which run in real time, belong
/// to the process of <see cref="RealTimeCollection"/>.
/// </summary>
public sealed class LaunchedRaceTests : IDisposable
{
    private readonly TestRaceHost _duels = new();
    private readonly NewPlayerGame _game;

    static LaunchedRaceTests()
    {
        GameApp.Register();
        Catalogue.Add(typeof(GameStage).Assembly);
    }

    public LaunchedRaceTests()
    {
        _game = new(raceHost: _duels, checksRaces: true);
        Scenes.Load("Test/Empty");
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void OneKeyLeadsFromTheStartScreenThroughAWonRaceToTheNextOne()
    {
        _game.BuyFirstCar();
        var (race, coins, told) = (Player.GameBalance.CampaignRaces[0], Amount("soft"), new List<string>());
        Services.RaceEvents.RaceJoined += _ => told.Add("joined");
        Services.RaceEvents.RaceStarted += (id, scene, _) => told.Add($"{scene} {id.Length > 0}");
        Services.RaceEvents.RaceEnd += end => told.Add($"won {end.IsWin}");

        BeginNextRace();
        Assert.Equal((race.Opponent.Car.AssetName, Player.CurrentCar!.State.Balance.AssetName), (DragRace.Current!.RaceSettings!.OpponentCar, DragRace.Current.RaceSettings.OwnerCar));
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        Assert.True(Amount("soft") > coins);
        Assert.True(Player.CurrentCar!.State.DurabilityState.DurabilityPercentage < 1);
        Assert.Equal(["joined", $"{race.RaceTrack.SceneName} True", "won True"], told);

        PressUntil(() => Screens.CurrentScreen is CampaignRacesScreen { IsActive: true });
        Assert.Equal(Player.GameBalance.CampaignRaces[1], CampaignRacesScreen.GetPresenter().Model.CurrentlySelectedRace);
        _game.Session.AssertInSync();
    }

    /// <summary>The event with the rewards arrives after the response.</summary>
    [Fact]
    public void TheResultWaitsForTheBackEndsEvents()
    {
        _game.BuyFirstCar();
        (_game.Session.Link.ReportsLastEvent, _game.Session.Link.OnEvent) = (false, static () => Fault.Delayed);
        BeginNextRace();
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        Assert.True(RaceResultScreen.GetPresenter().Model.DurabilitySpending > 0);
    }

    [Fact]
    public void TheResultShowsPointsAndWearAlsoIfTheirEventIsLost()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _game.Give("points_D", 100);
        Services.Races.RunDivisionsRace(Player.GameBalance.Subdivisions[0]).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        _game.Session.Link.OnEvent = static () => Fault.Lost;
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        var result = RaceResultScreen.GetPresenter().Model;
        Assert.True(result.DurabilitySpending > 0);
        Assert.Equal(Amount("points_D") - 100, result.RewardsQueue.Single(static step => step.ScreenType == RaceResultRewardsScreenType.Division).Items.Single().Amount);
    }

    /// <summary>The back end simulates the race again, including a rival that it was not told about.</summary>
    [Fact]
    public void TestRacesArePaidAsShown()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _game.Session.Run(Services.User.Execute(new AdminGrantOrvaneItemCommand(Player.GameBalance.Cars.First(static car => car.AssetName == "xarion_null").Id, "")));
        _game.Session.Run(Services.User.ReloadState());
        _game.Session.Run(Services.User.Execute(new PlayerSelectCarCommand(Player.Cars[^1].Id)));
        var coins = Amount("soft");
        Services.Races.RunRace(Player.GameBalance.GetRaceByMode(RaceMode.Trial), null).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        Assert.Equal(DragRace.Current!.IsAhead, Amount("soft") > coins);
    }

    [Fact]
    public void PressingTwiceStartsOneRaceAndARefusedOneLeavesThePlayerOnTheScreen()
    {
        _game.BuyFirstCar();
        var (mode, race) = (Player.GameBalance.GetRaceByMode(RaceMode.Campaign), Player.GameBalance.CampaignRaces[0]);
        _game.Session.Run(StartRaceScreen.Open());
        _game.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        Services.RaceEvents.RaceStarted += (_, _, _) => Assert.Fail("The back end has not granted the race.");

        Task<bool>[] presses = [Services.Races.RunRace(mode, race), Services.Races.RunRace(mode, race)];
        Until(() => presses.All(press => press.IsCompleted));
        Assert.Equal([false, false], presses.Select(press => press.Result));
        Until(() => Screens.CurrentScreen is StartRaceScreen { IsActive: true });
        Assert.Null(DragRace.Current);
    }

    /// <summary>The way back leads to the dealer, who may not answer without a connection.</summary>
    [Fact]
    public void AnErrorIsShownWhileTheWayBackFromAFailedStartIsWaiting()
    {
        AppErrorsHandler.Create();
        _game.Session.Link.IsStalled = true;
        var start = Services.Races.RunFreeRace(RaceStage.Settings(), "Missing");
        _game.Session.Run(5);
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException());
        Until(Screens.IsInStack<ErrorPopup>);
        Assert.False(start.IsCompleted);
    }

    /// <summary>A message would take the place of the loading screen, and the scene would be visible while it is still being built.</summary>
    [Fact]
    public void AnErrorWhileARaceStartsIsShownAfterIt()
    {
        _game.BuyFirstCar();
        AppErrorsHandler.Create();
        var start = Services.Races.RunRace(Player.GameBalance.GetRaceByMode(RaceMode.Campaign), Player.GameBalance.CampaignRaces[0]);
        Until(() => Screens.CurrentScreen is LoadingScreen);
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException());
        Until(() =>
        {
            Assert.False(Screens.IsInStack<ErrorPopup>());
            return start.IsCompleted && Screens.CurrentScreen is HUDScreen { IsActive: true };
        });
    }

    /// <param name="lost">The number of lost responses. The connection retries three times.</param>
    [Theory, InlineData(1, true), InlineData(4, false)]
    public void ARaceIsPaidOnceIfItStartsAndNotAtAllIfNoResponseArrives(int lost, bool starts)
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        var (mode, tickets, calls) = (Player.GameBalance.GetRaceByMode(RaceMode.Divisions), Amount("ticket_division"), 0);
        _game.Session.Link.OnCall = function => function == BackEndFunction.Server && calls++ < lost ? Fault.ResponseLost : Fault.None;
        var start = Services.Server.StartRace(mode.Name, mode.Mode);
        Until(() => start.IsCompleted);
        Assert.Equal((starts, tickets - 1), (start.IsCompletedSuccessfully, Amount("ticket_division")));
        _game.Session.Run(2);
        Assert.Equal(starts ? tickets - 1 : tickets, Amount("ticket_division"));
        Assert.Equal(starts, _game.Session.Errors is []);
    }

    /// <summary>Otherwise the player would win one race, and be paid for the other.</summary>
    [Fact]
    public void ACampaignRaceDoesNotStartIfTheBackEndExpectsAnother()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 1, 2) }));
        _game.Session.Run(Services.User.Execute(new StartCampaignRaceCommand(new(1, 1, 1))));
        _game.Session.Run(Services.User.Execute(new PlayerFinishTutorialCommand(nameof(CustomTriggerId.CampaignRaceStart))));
        _game.Session.Run(CampaignRacesScreen.Open(Player.GameBalance.CampaignRaces[0].CampaignChapter));
        var selections = 0;
        _game.Session.Link.OnCall = function => function == BackEndFunction.Aggregate && selections++ < 4 ? Fault.Lost : Fault.None;
        CampaignRacesScreen.GetPresenter().OnClickRace(Player.GameBalance.CampaignRaces[2]);
        Until(() => DragRace.Current is not null || InfoPopup.Screen.IsActive);
        Assert.Null(DragRace.Current);
        Assert.True(Screens.IsInStack<CampaignRacesScreen>());
    }

    /// <summary>The back end accepts no victory that it was not asked to validate.</summary>
    [Fact]
    public void AVictoryCountsAlsoIfTheConnectionBreaksAtTheFinish()
    {
        _game.BuyFirstCar();
        BeginNextRace();
        DriveToFinish();
        var calls = 0;
        _game.Session.Link.OnCall = function => function == BackEndFunction.Server && calls++ == 0 ? Fault.Lost : Fault.None;
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        Assert.Equal(new CampaignRace(1, 1, 1), Player.PlayerState.CampaignProgress.LatestPassedRace);
        _game.Session.AssertInSync();
    }

    [Fact]
    public void ARaceThatWasValidatedLateDoesNotCountAsADefeat()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _game.Give("points_D", 100);
        Services.Races.RunDivisionsRace(Player.GameBalance.Subdivisions[0]).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        DriveToFinish();
        var isAhead = DragRace.Current!.IsAhead;
        _game.Session.Link.IsStalled = true;
        _game.Session.Run(40); // longer than any call waits
        _game.Session.Link.IsStalled = false;
        Until(() => Amount("points_D") != 100);
        Assert.Equal(isAhead, Amount("points_D") > 100);
    }

    /// <summary>By then, the result page has been opened without the rewards.</summary>
    [Fact]
    public void AVictoryCountsAlsoIfItsValidationTakesLongerThanThePageWaits()
    {
        _game.BuyFirstCar();
        BeginNextRace();
        DriveToFinish();
        var calls = 0;
        _game.Session.Link.OnCall = function => function == BackEndFunction.Server && calls++ == 0 ? Fault.Lost : Fault.None;
        foreach (var seconds in new[] { 15, 28 })
        {
            _game.Session.Link.IsStalled = true;
            _game.Session.Run(seconds);
            _game.Session.Link.IsStalled = false;
            _game.Session.Run(.1);
        }
        Until(() => Player.PlayerState.CampaignProgress.LatestPassedRace == new CampaignRace(1, 1, 1));
        _game.Session.AssertInSync();
    }

    /// <summary>Otherwise, the back end would only know the next race. The report itself is repeated every ten seconds.</summary>
    [Fact]
    public void AVictoryCountsAlsoIfTheNextRaceStartsAsSoonAsTheConnectionIsBack()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 1, 1) }));
        BeginNextRace();
        DriveToFinish();
        _game.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        var (mode, next) = (Player.GameBalance.GetRaceByMode(RaceMode.Campaign), Player.GameBalance.CampaignRaces[0]);
        var start = Services.Races.RunRace(mode, next);
        Until(() => start.IsCompleted);
        Assert.False(start.Result); // still without a connection
        var errors = _game.Session.Errors.Count;
        Until(() => _game.Session.Errors.Count > errors); // the next attempt is in ten seconds

        _game.Session.Link.OnCall = static _ => Fault.None;
        Services.Races.RunRace(mode, next).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Assert.Equal(new CampaignRace(1, 1, 2), Player.PlayerState.CampaignProgress.LatestPassedRace);
        Assert.Equal(1, Player.PlayerState.MissionsState.Find("once_win_025")!.Progress);
        _game.Session.AssertInSync();
    }

    /// <summary>The message about the connection offers the restart. The report arrives when the player is not signed in yet.</summary>
    [Fact]
    public void AVictoryCountsAlsoIfThePlayerRestartsTheGameBeforeItIsReported()
    {
        _game.BuyFirstCar();
        BeginNextRace();
        DriveToFinish();
        _game.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        _game.Session.Link.OnCall = static _ => Fault.Delayed;
        for (var i = 0; i < 6; i++) _game.Session.Run(Services.Server.ReInitialization()); // longer than the pause between two reports
        Until(static () => Player.PlayerState.CampaignProgress.LatestPassedRace == new CampaignRace(1, 1, 1));
        Until(static () => Player.PlayerState.MissionsState.Find("once_win_025")!.Progress == 1);
        _game.Session.AssertInSync();
    }

    /// <summary>Otherwise, the player could change the car before the back end simulates the race again.</summary>
    [Fact]
    public void AVictoryIsReportedAsSoonAsThePlayerHasRestartedTheGame()
    {
        _game.BuyFirstCar();
        BeginNextRace();
        FinishWithoutConnection();
        _game.Session.Link.OnCall = static _ => Fault.None;
        _game.Session.Run(Services.Server.ReInitialization());
        _game.Session.Run(1);
        Assert.Equal(new CampaignRace(1, 1, 1), Player.PlayerState.CampaignProgress.LatestPassedRace);
    }

    /// <summary>After an error, the game restarts at the title page, where another player can sign in.</summary>
    [Fact]
    public void AVictoryThatIsReportedLateDoesNotPayAnotherPlayer()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new StartCampaignRaceCommand(new(1, 1, 1))));
        var (signIn, another) = (Services.Server.AuthUser, Services.Server.AuthUser.InternalUserId!);
        _game.Session.Run(signIn.SwitchAndPlatformResignUser(RandomSource.NewId()));
        _game.BuyFirstCar();
        BeginNextRace();
        FinishWithoutConnection();

        _game.Session.Link.OnCall = static _ => Fault.None;
        _game.Session.Run(signIn.SwitchAndPlatformResignUser(another));
        var changes = new List<string>();
        Services.User.ItemChanged += (item, _) => changes.Add($"{item}");
        _game.Session.Run(20);
        Assert.Empty(changes);
    }

    /// <summary>Otherwise, the back end would refuse the result.</summary>
    [Fact]
    public void ARaceIsReportedForItsPlayerAlsoWhileNobodyIsSignedIn()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new StartCampaignRaceCommand(new(1, 1, 1))));
        var race = _game.Session.Run(Services.Server.StartRace(Player.GameBalance.GetRaceByMode(RaceMode.Campaign).Name, RaceMode.Campaign));
        _game.Session.Run(20);
        var restart = Services.Server.ReInitialization();
        Until(static () => Services.User.GameContext is null);
        var report = Services.Server.FinishRace(race.RaceId!, 14.2f, CarRaceStats.Empty, win: true);
        _game.Session.Run(restart);
        _game.Session.Run(report);
        Assert.Equal(1, Player.CurrentCar!.State.CarStatistics.Mileage);
    }

    [Fact, Trait("Process", "servers")]
    public void TheResultShowsNoRewardsOfADuelThatThePlayerHasLeft()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _game.Give("points_D", 100);
        var match = _game.Session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "standard", isBotRace: true));
        _game.Session.Run(Services.Server.WaitForServerToStart(match.MatchId!));
        Services.Races.RunDivisionsRace(Player.GameBalance.Subdivisions[0]).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        _duels.End();
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        Assert.Equal(Amount("points_D") - 100, RaceResultScreen.GetPresenter().Model.RewardsQueue.Single(static step => step.ScreenType == RaceResultRewardsScreenType.Division).Items.Single().Amount);
    }

    [Fact]
    public void ARaceWhoseResultCannotBeReportedYetStillLeadsHome()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 1, 2) })); // the next victory unlocks practice
        BeginNextRace();
        _game.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen && InfoPopup.Screen.IsActive);
        _game.Session.Link.OnCall = static _ => Fault.None;
        PressUntil(static () =>
        {
            Assert.IsNotType<MsgPopup>(Screens.CurrentScreen); // nothing was unlocked
            return Screens.CurrentScreen is CampaignRacesScreen { IsActive: true };
        });
        Until(() => Player.CurrentCar!.State.CarStatistics.Mileage == 1); // the race was reported when the connection was back
    }

    [Fact]
    public void TheOutcomeIsShownAlsoWhileTheBackEndIsSilent()
    {
        _game.BuyFirstCar();
        BeginNextRace();
        _game.Session.Link.IsStalled = true;
        var (driver, finish) = (new TestDriver(Press), 0.0);
        Until(() =>
        {
            driver.Drive();
            if (finish == 0 && DragRace.Current!.DragRaceProvider.RaceIsFinished) finish = GameTime.UnscaledNow;
            return Screens.CurrentScreen is WinLoseTransitionScreen;
        });
        Assert.InRange(GameTime.UnscaledNow - finish, 0, 4);
        _game.Session.Run(5);
        Press(Key.Return);
        _game.Session.Run(1);
        Assert.IsType<WinLoseTransitionScreen>(Screens.CurrentScreen); // the result is not there yet, and without the banner nothing would be
    }

    [Fact]
    public void LeavingBeforeTouchingTheThrottleKeepsTheTicket()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        var tickets = Amount("ticket_division");
        foreach (var begins in new[] { false, true })
        {
            Services.Races.RunDivisionsRace(Player.GameBalance.Subdivisions[0]).Forget();
            Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
            Assert.Equal(tickets - 1, Amount("ticket_division"));
            if (begins) DragRace.Current!.DragRaceProvider.ActivateGame();
            _game.Session.Run(1);
            DragRace.Current!.Exit.Leave();
            Until(() => DragRace.Current is null && Screens.CurrentScreen is { IsActive: true });
            _game.Session.Run(1);
            Assert.Equal(begins ? tickets - 1 : tickets, Amount("ticket_division"));
            Assert.Equal(begins ? 1 : 0, Player.PlayerState.MissionsState.Find("once_ticket_010")!.Progress);
        }
        _game.Session.AssertInSync();
    }

    /// <summary>By then, half of the points are gone. The page still shows the old level, and the back end simulates the race on the new one.</summary>
    [Fact]
    public void ADivisionRaceTakesPlaceOnThePlayersLevelAtItsStart()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _game.Give(Services.User.CurrentCarBalance!.CarClass.DivisionCurrency.Name, 450);
        var end = _game.Session.Run(Services.Server.GetLeaderboardNextSeasonSchedule(Player.PlayerId))!.Value;
        _game.Session.Time.Advance(end - _game.Session.Time.GetUtcNow());
        Services.Races.RunDivisionsRace(ClientDivisionsHelper.GetActiveSubdivision(450)!).Forget();
        Until(() => DragRace.Current is not null);
        Assert.Equal(ClientDivisionsHelper.GetActiveSubdivision(225), DragRace.Current!.RaceSettings!.Subdivision);
    }

    /// <summary>In a duel, the question stays open while the cars finish. The result must not wait, and then appear in the next race.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)] // by a broken connection or an error
    [InlineData(true, true)]
    public void APlayerWhoHasLeftBeforeTheResultDoesNotSeeIt(bool isLedAway, bool isLate)
    {
        _game.BuyFirstCar();
        BeginNextRace();
        if (isLate) _game.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        var driver = new TestDriver(Press);
        Until(() =>
        {
            driver.Drive();
            return DragRace.Current is { DragRaceProvider.RaceIsFinished: true } race && (isLate ? race.ShowsPanel : !race.ShowsFinish);
        });
        if (isLedAway) Services.Navigator.ReturnFromRace(wrongConnection: false).Forget();
        else DragRace.Current!.Exit.Leave();
        Until(() => Screens.CurrentScreen is CampaignRacesScreen { IsActive: true });
        _game.Session.Run(45); // longer than the game waits for the back end
        Assert.IsType<CampaignRacesScreen>(Screens.CurrentScreen);
    }

    /// <summary>The race server runs in real time, so the test ends when the duel starts.</summary>
    [Fact, Trait("Process", "servers")]
    public void ARivalIsFoundAndBothCarsAreOnTheLineOfARaceServer()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));

        var match = _game.Session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "standard", isBotRace: true));
        var server = _game.Session.Run(Services.Server.WaitForServerToStart(match.MatchId!));
        Services.Races.RunDuel(match, server).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Assert.Equal((true, 2, Player.CurrentCar!.State.Balance.AssetName), (DragRace.Current!.IsOnline, DragRace.Current.DragRaceProvider.Cars.Count, DragRace.Current.DragRaceProvider.PlayerCar!.AssetName));

        // The back end was unavailable, and reports on its return that the race will not take place.
        var calledOff = GameTime.UnscaledNow;
        _game.Session.Core.Events.Append(Player.PlayerId, new AggregateEventEnvelop
        {
            Id = "off", CommandId = "", SessionId = "", AggregateAddress = PvpAggregate.GetAddress(match.MatchId!), SequenceNumber = 100, Timestamp = _game.Session.Time.GetUtcNow().ToUnixTimeMilliseconds(),
            Type = typeof(PvpStakesStatusEvent).FullName, Payload = Serializer.ToBinary(PvpStakesStatusEvent.Fail("The duel was interrupted.")),
        });
        Until(() => DragRace.Current is null);
        Assert.InRange(GameTime.UnscaledNow - calledOff, 1, 8);
        Until(() => Screens.CurrentScreen is MsgPopup { IsActive: true });
        Assert.Equal("lbl_result_draw".Localize(), MsgPopup.Screen.MessageLabel.Text); // no result was decided in the player's absence
    }

    [Fact, Trait("Process", "servers")]
    public void APlayerDisconnectedFromADuelIsToldAtTheNextStartThatTheStakesAreLost()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _game.Give("soft", 1000);
        var match = _game.Session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "stakes", isBotRace: true));
        var server = _game.Session.Run(Services.Server.WaitForServerToStart(match.MatchId!));
        Services.Races.RunDuel(match, server).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });

        _game.Restart();
        Scenes.Load("Test/Empty");
        StartNotices.Show().Forget();
        Until(() => Screens.CurrentScreen is MsgPopup { IsActive: true });
    }

    /// <summary>The server does not respond, or cannot be found: no host name is that long.</summary>
    [Theory, Trait("Process", "servers"), InlineData("127.0.0.1"), InlineData("xxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxx")]
    public void APlayerWhoseRaceServerDoesNotRespondIsToldThatTheConnectionBroke(string address)
    {
        RaceDependencies.Current.Network = new() { Clock = _game.Session.Time };
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _game.Give("soft", 1000);
        var match = _game.Session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "stakes", isBotRace: true));
        var server = new NetServer("key");
        server.StartServer(0, loopbackOnly: true);
        using var recorder = new PageRecorder();

        Services.Races.RunDuel(match, new PvpServerStartedEvent(address, $"{server.LocalPort}", "key")).Forget();
        Until(() =>
        {
            server.PollEvents();
            return Screens.CurrentScreen is MsgPopup { IsActive: true };
        });
        Assert.Empty(recorder.Faults);
        Assert.Null(DragRace.Current);
        Assert.False(UnfinishedDuel.WasStakeLost()); // otherwise, the next start would report that the game was closed during it
        server.Stop();
    }

    /// <summary>For developers, who start in the race scene.</summary>
    [Fact, Trait("Process", "servers")]
    public void ARaceSceneStartedDirectlyGetsARivalAndAServerFromTheBackEnd()
    {
        _game.BuyFirstCar();
        _game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        Scenes.Load("RaceDragStripV2Night");
        DragRace.Current!.Server = DragRace.TypeServer.Lobby;
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Assert.Equal((true, 2), (DragRace.Current.IsOnline, DragRace.Current.DragRaceProvider.Cars.Count));
    }

    private void Drive()
    {
        var driver = new TestDriver(Press);
        Until(() =>
        {
            driver.Drive();
            return DragRace.Current?.IsWin is not null;
        });
    }

    /// <summary>Finishes the race, and loses its report. The next attempt follows in ten seconds.</summary>
    private void FinishWithoutConnection()
    {
        DriveToFinish();
        _game.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        var errors = _game.Session.Errors.Count;
        Until(() => _game.Session.Errors.Count > errors);
    }

    /// <summary>Drives until the player's car has finished. The rival's may still be driving.</summary>
    private void DriveToFinish()
    {
        var driver = new TestDriver(Press);
        Until(() =>
        {
            driver.Drive();
            return DragRace.Current!.DragRaceProvider.PlayerFinishedTime > 0;
        });
    }

    /// <summary>Keeps pressing a single key, like a player who knows no other.</summary>
    private void PressUntil(Func<bool> condition)
    {
        var next = 0.0;
        Until(() =>
        {
            if (condition()) return true;
            if (GameTime.UnscaledNow < next) return false;
            next = GameTime.UnscaledNow + 1;
            Press(Key.Return);
            return condition();
        });
    }

    private void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        _game.Session.Step();
        Input.Feed(InputEvent.Release(key));
        _game.Session.Step();
    }

    /// <summary>Starts the next race of the campaign.</summary>
    private void BeginNextRace()
    {
        StartRaceScreen.Open().Forget();
        PressUntil(() => DragRace.Current is not null);
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
    }

    private void Until(Func<bool> condition) => TestWait.Until(condition, _game.Session.Step, _game.Session.Errors.Select(static error => error.Message));

    /// <summary>Runs duels on real race servers, and can end the last one early.</summary>
    private sealed class TestRaceHost : IRaceHost
    {
        private readonly RaceHost _host = new(TestContent.Cars);
        private Action _end = null!;

        public RaceAddress Start(DuelRace race, Action<DuelOutcome> ended)
        {
            _end = () => ended(new(race.MatchId, new(race.MatchId, race.Seats[1].PlayerId, [.. race.Seats.Select(static seat => new PlayerRaceResultDetails(seat.PlayerId, 14, 0, "GOOD", 0, [], seat.CarObjectId))])));
            return _host.Start(race, ended);
        }

        /// <summary>Ends the duel with a victory of the second driver.</summary>
        public void End() => _end();
    }
}
