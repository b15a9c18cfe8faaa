using QVX.BackEnd;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared;
using QVX.Net;
using QVX.Race;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using QVX.UI;
using SharedClient;
using Vantra;
using static QVX.Tests.TestEvening;

namespace QVX.Tests;

/// <summary>Races from the menus to what they earn, with a real back end, driven by keys.</summary>
[Collection("real time")]
public sealed class LaunchedRaceTests : IDisposable
{
    private readonly TestEvening _evening = new(raceHost: new RaceHost(TestContent.Cars), checksRaces: true);

    static LaunchedRaceTests()
    {
        GameApp.Register();
        Catalogue.Add(typeof(GameStage).Assembly);
    }

    public LaunchedRaceTests() => Scenes.Load("Test/Empty");

    public void Dispose() => _evening.Dispose();

    [Fact]
    public void FromTheStartScreenThroughAWonRaceToTheNextOneByOneKey()
    {
        _evening.BuyFirstCar();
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
        _evening.Session.AssertSame();
    }

    /// <summary>The news of what it has brought comes behind the answer.</summary>
    [Fact]
    public void TheResultWaitsForTheBackEndsEvents()
    {
        _evening.BuyFirstCar();
        (_evening.Session.Link.TellsLastEvent, _evening.Session.Link.OnEvent) = (false, static () => Fault.Late);
        BeginNextRace();
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        Assert.True(RaceResultScreen.GetPresenter().Model.DurabilitySpending > 0);
    }

    /// <summary>The back end drives it again, against a rival whom nobody has told it.</summary>
    [Fact]
    public void PracticeIsPaidAsItWasSeen()
    {
        _evening.BuyFirstCar();
        _evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _evening.Session.Run(Services.User.Execute(new AdminGrantOrvaneItemCommand(Player.GameBalance.Cars.First(static car => car.AssetName == "xarion_null").Id, "")));
        _evening.Session.Run(Services.User.ReloadState());
        _evening.Session.Run(Services.User.Execute(new PlayerSelectCarCommand(Player.Cars[^1].Id)));
        var coins = Amount("soft");
        Services.Races.RunRace(Player.GameBalance.GetRaceByMode(RaceMode.Trial), null).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Drive();
        Until(() => Screens.CurrentScreen is RaceResultScreen);
        Assert.Equal(DragRace.Current!.IsAhead, Amount("soft") > coins);
    }

    [Fact]
    public void WhatIsPressedTwiceStartsOnceAndARefusedRaceLeavesThePlayerWhereHeWas()
    {
        _evening.BuyFirstCar();
        var (mode, race) = (Player.GameBalance.GetRaceByMode(RaceMode.Campaign), Player.GameBalance.CampaignRaces[0]);
        _evening.Session.Run(StartRaceScreen.Open());
        _evening.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        Services.RaceEvents.RaceStarted += (_, _, _) => Assert.Fail("Nobody has granted it.");

        Task<bool>[] presses = [Services.Races.RunRace(mode, race), Services.Races.RunRace(mode, race)];
        Until(() => presses.All(press => press.IsCompleted));
        Assert.Equal([false, false], presses.Select(press => press.Result));
        Until(() => Screens.CurrentScreen is StartRaceScreen { IsActive: true });
        Assert.Null(DragRace.Current);
    }

    [Fact]
    public void ARaceWhoseEndNeverReachesTheBackEndLeadsHomeAllTheSame()
    {
        _evening.BuyFirstCar();
        BeginNextRace();
        _evening.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        Drive();
        Until(() => Screens.IsInStack<RaceResultScreen>() && Screens.CurrentScreen is InfoPopup { IsActive: true });
        _evening.Session.Link.OnCall = static _ => Fault.None;
        PressUntil(() => Screens.CurrentScreen is CampaignRacesScreen { IsActive: true });
    }

    [Fact]
    public void WhoLeavesBeforeHeHasTouchedTheThrottleKeepsHisTicket()
    {
        _evening.BuyFirstCar();
        _evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        var tickets = Amount("ticket_division");
        foreach (var begins in new[] { false, true })
        {
            Services.Races.RunDivisionsRace(Player.GameBalance.Subdivisions[0]).Forget();
            Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
            Assert.Equal(tickets - 1, Amount("ticket_division"));
            if (begins) DragRace.Current!.DragRaceProvider.ActivateGame();
            _evening.Session.Run(1);
            DragRace.Current!.Exit.Leave();
            Until(() => DragRace.Current is null && Screens.CurrentScreen is { IsActive: true });
            _evening.Session.Run(1);
            Assert.Equal(begins ? tickets - 1 : tickets, Amount("ticket_division"));
        }
    }

    /// <summary>Half of his points are gone then. The page shows the old level, and the back end drives the race again on the new one.</summary>
    [Fact]
    public void ADivisionRaceIsOnTheLevelThatThePlayerHasWhenItIsGranted()
    {
        _evening.BuyFirstCar();
        _evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _evening.Give(Services.User.CurrentCarBalance!.CarClass.DivisionCurrency.Name, 450);
        var end = _evening.Session.Run(Services.Server.GetLeaderboardNextSeasonSchedule(Player.PlayerId))!.Value;
        _evening.Session.Time.Advance(end - _evening.Session.Time.GetUtcNow());
        Services.Races.RunDivisionsRace(ClientDivisionsHelper.GetActiveSubdivision(450)!).Forget();
        Until(() => DragRace.Current is not null);
        Assert.Equal(ClientDivisionsHelper.GetActiveSubdivision(225), DragRace.Current!.RaceSettings!.Subdivision);
    }

    /// <summary>In a duel the question stays open while the cars arrive. Its result would wait, and come up in the next race.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)] // by a lost line, or an error
    [InlineData(true, true)]
    public void WhoHasGoneBeforeTheResultComesSeesNoneOfIt(bool isLedAway, bool isLate)
    {
        _evening.BuyFirstCar();
        BeginNextRace();
        if (isLate) _evening.Session.Link.OnCall = static function => function == BackEndFunction.Server ? Fault.Lost : Fault.None;
        var driver = new TestDriver(Press);
        Until(() =>
        {
            driver.Drive();
            return DragRace.Current is { DragRaceProvider.RaceIsFinished: true } race && (isLate ? race.ShowsPanel : !race.ShowsFinish);
        });
        if (isLedAway) Services.Ways.ReturnFromRace(wrongConnection: false).Forget();
        else DragRace.Current!.Exit.Leave();
        Until(() => Screens.CurrentScreen is CampaignRacesScreen { IsActive: true });
        _evening.Session.Run(25); // longer than the game waits for the back end
        Assert.IsType<CampaignRacesScreen>(Screens.CurrentScreen);
    }

    /// <summary>The race server lives in real time: the duel is followed to its line only.</summary>
    [Fact]
    public void ARivalIsFoundAndBothStandOnTheLineOfARaceServer()
    {
        _evening.BuyFirstCar();
        _evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));

        var match = _evening.Session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "standard", isBotRace: true));
        var server = _evening.Session.Run(Services.Server.WaitForServerToStart(match.MatchId!));
        Services.Races.RunDuel(match, server).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Assert.Equal((true, 2, Player.CurrentCar!.State.Balance.AssetName), (DragRace.Current!.IsOnline, DragRace.Current.DragRaceProvider.Cars.Count, DragRace.Current.DragRaceProvider.PlayerCar!.AssetName));

        // The back end was away, and tells as soon as it is there again that nothing will come of it.
        var calledOff = GameTime.UnscaledNow;
        _evening.Session.Core.Events.Append(Player.PlayerId, new AggregateEventEnvelop
        {
            Id = "off", CommandId = "", SessionId = "", AggregateAddress = PvpAggregate.GetAddress(match.MatchId!), SequenceNumber = 100, Timestamp = _evening.Session.Time.GetUtcNow().ToUnixTimeMilliseconds(),
            Type = typeof(PvpStakesStatusEvent).FullName, Payload = Serializer.ToBinary(PvpStakesStatusEvent.Fail("The duel was cut off.")),
        });
        Until(() => DragRace.Current is null);
        Assert.InRange(GameTime.UnscaledNow - calledOff, 1, 8);
        Until(() => Screens.CurrentScreen is MsgPopup { IsActive: true });
        Assert.Equal("lbl_result_draw".Localize(), MsgPopup.Screen.MessageLabel.Text); // nothing was decided without him
    }

    [Fact]
    public void WhoeverIsCutOffInADuelForStakesIsToldAtTheNextStartThatTheyAreLost()
    {
        _evening.BuyFirstCar();
        _evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _evening.Give("soft", 1000);
        var match = _evening.Session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "stakes", isBotRace: true));
        var server = _evening.Session.Run(Services.Server.WaitForServerToStart(match.MatchId!));
        Services.Races.RunDuel(match, server).Forget();
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });

        _evening.Restart();
        Scenes.Load("Test/Empty");
        StartNotices.Tell().Forget();
        Until(() => Screens.CurrentScreen is MsgPopup { IsActive: true });
    }

    /// <summary>It has hung, or it is nowhere: no name is so long.</summary>
    [Theory, InlineData("127.0.0.1"), InlineData("xxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxxx")]
    public void WhoeverHearsNothingOfHisRaceServerIsToldThatTheLineBroke(string address)
    {
        RaceNeighbours.Current.Network = new() { Clock = _evening.Session.Time };
        _evening.BuyFirstCar();
        _evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        _evening.Give("soft", 1000);
        var match = _evening.Session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "stakes", isBotRace: true));
        var server = new NetServer("key");
        server.StartServer(0, loopbackOnly: true);

        Services.Races.RunDuel(match, new PvpServerStartedEvent(address, $"{server.LocalPort}", "key")).Forget();
        Until(() =>
        {
            server.PollEvents();
            return Screens.CurrentScreen is MsgPopup { IsActive: true };
        });
        Assert.Null(DragRace.Current);
        Assert.False(OpenDuel.WasLost()); // or the next start would say that the game was closed in it
        server.Stop();
    }

    /// <summary>For developers who begin in the scene.</summary>
    [Fact]
    public void ASceneThatAsksTheLobbyGetsARivalAndAServerFromTheBackEnd()
    {
        _evening.BuyFirstCar();
        _evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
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

    /// <summary>As somebody does who knows but one key.</summary>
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
        _evening.Session.Step();
        Input.Feed(InputEvent.Release(key));
        _evening.Session.Step();
    }

    /// <summary>Of the campaign.</summary>
    private void BeginNextRace()
    {
        StartRaceScreen.Open().Forget();
        PressUntil(() => DragRace.Current is not null);
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
    }

    private void Until(Func<bool> condition) => Patience.Until(condition, _evening.Session.Step, _evening.Session.Errors.Select(static error => error.Message));
}
