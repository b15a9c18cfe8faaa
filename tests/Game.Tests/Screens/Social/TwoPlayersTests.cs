using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>Two players meet in a duel for stakes, each in a game of their own.</summary>
[Trait("Length", "long")]
[Collection("real time")]
public sealed class TwoPlayersTests : IDisposable
{
    private const int Raises = 3;

    private readonly TwoGames _games = new();

    private static readonly decimal Entry = TestContent.Balance.Get<GameBalance>().Stakes!.EntryStake.Amount;

    private static PvpDuelsMatchingScreenModel Model => PvpDuelsMatchingScreen.Screen.Presenter.Model;

    public void Dispose() => _games.Dispose();

    [Fact]
    public void TheyRaiseThreeTimesAndSeeTheSameWinnerAndAmounts()
    {
        Meet();
        _games.Until(Bet);
        _games.Until(Driver(), Driver(slowSeconds: 5));
        Assert.Equal((Distance.Distance14, false, true), _games.Ann.Do(static () => (DragRace.Current!.RaceSettings!.RaceDistance, DragRace.Current.DragRaceProvider.IsWetAsphalt, DragRace.Current.DragRaceProvider.IsBurnout)));

        var (ann, ben) = (_games.Ann.Do(SeeResult), _games.Ben.Do(SeeResult));
        Assert.Equal((true, false), (ann.IsWin, ben.IsWin));
        Assert.Equal((ann.Own, ann.Rival), (ben.Rival, ben.Own));
        Assert.Equal((20_300 + Entry, 19_700 - Entry), (ann.Money, ben.Money));
        Assert.Equal(600 + 2 * Entry, _games.Ann.Do(() => RaceResultScreen.GetPresenter().Model.RewardsQueue.Peek().Items.Sum(reward => reward.Amount)));
    }

    /// <summary>The cars start by themselves, and both arrive in first gear.</summary>
    /// <param name="isLost">Whether one of them does not hear of the refund.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void TwoIdlePlayersArriveTogetherAndGetTheirStakesBack(bool isLost)
    {
        Meet();
        _games.Until(Bet);
        _games.Until(static () => DragRace.Current is { DragRaceProvider.RaceIsStarted: true });
        if (isLost) _games.Ann.Visit.Game.Link.OnEvent = static () => Fault.Lost;
        _games.Until(static () => Screens.CurrentScreen is RaceResultScreen { IsActive: true });
        var (ann, ben) = (_games.Ann.Do(SeeResult), _games.Ben.Do(SeeResult));
        Assert.Equal((ann.Own, ann.Rival), (ben.Own, ann.Own));
        foreach (var player in new[] { _games.Ann, _games.Ben })
        {
            Assert.True(player.Do(static () => WinLoseTransitionScreen.GetPresenter().Model.NobodyWins));
            Assert.Equal((true, 0, 0), player.Do(static () => RaceResultScreen.GetPresenter().Model is var result ? (result.IsCalledOff, result.PlaceModels[0].Place, result.PlaceModels[1].Place) : default));
        }
        _games.Ann.Visit.Game.Link.OnEvent = static () => Fault.None;
        _games.Until(static () => SocialVisit.Soft == 20_000);
    }

    [Fact]
    public void ADuelWithoutStakesShowsItsRewardsAlsoIfTheirEventIsLost()
    {
        foreach (var player in new[] { _games.Ann, _games.Ben }) player.Do(static () => PvpMatchingScreen.OpenMatching());
        _games.Until(static () => DragRace.Current is { DragRaceProvider.RaceIsStarted: true });
        _games.Ann.Visit.Game.Link.OnEvent = static () => Fault.Lost;
        var (winner, loser) = (Driver(), Driver(slowSeconds: 5));
        _games.Until(() => winner() || Screens.IsInStack<RaceResultScreen>(), () => loser() || Screens.IsInStack<RaceResultScreen>()); // perhaps below a dialog
        var (ann, ben) = (_games.Ann.Do(SeeRewards), _games.Ben.Do(SeeRewards));
        Assert.NotEmpty(ann);
        Assert.NotEmpty(ben);
        _games.Until(static () => Progress("once_ticket_010") == 1);

        static string[] SeeRewards() => [.. RaceResultScreen.GetPresenter().Model.RewardsQueue.SelectMany(static step => step.Items).Select(static item => $"{item.ItemName} {item.Amount}")];
    }

    [Fact]
    public void APlayerWhoseRivalLeavesGetsTheMoney()
    {
        Meet();
        _games.Until(static () => Model.AllowToExitStakes);
        Sit(seconds: 1); // earlier, the player may not know of the rival yet
        _games.Until(static () => !Screens.IsInStack<PvpDuelsMatchingScreen>(), Leave);
        _games.Until(static () => Screens.CurrentScreen is MsgPopup { IsActive: true }, static () => SocialVisit.Soft == 20_000 - Entry);
        Assert.Equal(20_000 + Entry, _games.Ann.Do(static () => SocialVisit.Soft));
        Assert.Contains(_games.Ben.Do(static () => Services.User.Name!), _games.Ann.Do(static () => MsgPopup.Screen.MessageLabel.Text));
        _games.Ann.Do(static () => MsgPopup.Close());
        _games.Until(static () => Screens.CurrentScreen is not MsgPopup && Screens.IsInputEnabled, static () => true);

        Meet();
        _games.Until(Bet);
        _games.Until(static () => DragRace.Current is { DragRaceProvider.RaceIsStarted: true });
        _games.Ben.Leave();
        _games.Until(Driver(), static () => true);
        var ann = _games.Ann.Do(SeeResult);
        Assert.Equal((true, 20_300 + 2 * Entry), (ann.IsWin, ann.Money));
    }

    [Fact]
    public void APlayerWhoLosesTheConnectionReturnsHomeWithAMessageAndGetsTheStakeBack()
    {
        Meet();
        _games.Until(Bet);
        _games.Until(static () => DragRace.Current is { DragRaceProvider.RaceIsStarted: true });
        _games.CutLines();
        _games.Until(static () => Screens.CurrentScreen is MsgPopup { IsActive: true });
        _games.Until(static () =>
        {
            if (Screens.CurrentScreen is MsgPopup { IsActive: true } message) Press(message.OkButton);
            return Screens.CurrentScreen is MainScreen { IsActive: true };
        });
        _games.Until(static () => SocialVisit.Soft == 20_000);
    }

    /// <summary>The race server has settled the duel. Only the event from the back end is missing.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ADuelCountsEvenIfItsResultArrivesTooLateOrNever(bool isLost)
    {
        Meet();
        _games.Until(Bet);
        _games.Until(static () => DragRace.Current is { DragRaceProvider.RaceIsStarted: true });
        var link = _games.Ann.Do(() => _games.Ann.Visit.Game.Link);
        var hasSeen = false;
        if (isLost) link.OnEvent = static () => Fault.Lost;
        else link.IsStalled = true;
        var (driver, rival) = (Driver(), Driver(slowSeconds: 5));
        _games.Until(() =>
        {
            if (isLost && hasSeen) Services.User.Journal!.MarkStale(); // the copy then contains the result, which no event reports
            return driver();
        }, () => (hasSeen |= rival()) || true); // the rival sees the result much earlier
        Assert.Equal(600 + 2 * Entry, _games.Ann.Do(static () => RaceResultScreen.GetPresenter().Model.RewardsQueue.Peek().Items.Sum(reward => reward.Amount)));
        (link.IsStalled, link.OnEvent) = (false, static () => Fault.None);
        _games.Until(static () => SocialVisit.Soft == 20_300 + Entry && Progress("once_duel_005") == 1 && Progress("once_win_025") == 1, static () => true);
        Sit(seconds: 2);
        Assert.Equal((1, 1), _games.Ann.Do(static () => (Progress("once_duel_005"), Progress("once_win_025"))));
    }

    /// <summary>After the finish, players need not wait for a slow rival.</summary>
    [Fact]
    public void ADuelCountsForMissionsAlsoIfThePlayerLeavesBeforeItsEnd()
    {
        Meet();
        _games.Until(Bet);
        var (drive, hasLeft) = (Driver(), false);
        _games.Until(() =>
        {
            if (hasLeft) return true;
            drive();
            if (DragRace.Current is { DragRaceProvider.PlayerFinishedTime: > 0 } race)
            {
                race.Exit.Leave();
                hasLeft = true;
            }
            return hasLeft;
        }, Driver(slowSeconds: 5));
        _games.Until(static () => Progress("once_duel_005") == 1 && Progress("once_win_025") == 1, static () => true);
    }

    [Fact]
    public void BothPlayersAreInformedWhileTheServerDoesNotRespond()
    {
        Meet();
        _games.Until(Bet);
        _games.Until(static () => Screens.CurrentScreen is HUDScreen { IsActive: true } && DragRace.Current is { DragRaceProvider.RaceIsPrepared: true });
        _games.AreServersSilent = true;
        _games.Until(static () => DragRace.Current is { DragRaceProvider.RaceIsStarted: true }); // the game continues with its phases nevertheless
        _games.Until(IsTold);
        _games.AreServersSilent = false;
        _games.Until(static () => !IsTold());

        static bool IsTold() => Screens.CurrentScreen!.Object.GetAllBelow<HudMessages>().Single().Text.Text == "msg_connection_title".Localize();
    }

    [Fact]
    public void APlayerWhoseGameMissesTheAddressOfTheRaceServerStillRaces()
    {
        Meet();
        _games.Until(Bet);
        _games.Ben.Visit.Game.Link.OnEvent = static () => Fault.Lost;
        _games.Until(static () => DragRace.Current is not null, static () => true);
        _games.Ben.Visit.Game.Link.OnEvent = static () => Fault.None;
        _games.Until(static () => DragRace.Current is { DragRaceProvider.RaceIsStarted: true });
    }

    /// <summary>After a raise of each player. The first one was matched by the second.</summary>
    [Fact]
    public void APlayerIsToldThatTheRivalLeavesTheLastRaise()
    {
        Meet();
        var isTold = false;
        _games.Until(() =>
        {
            if (!Screens.IsInStack<PvpDuelsMatchingScreen>()) return true; // the race begins
            if (DuelPlay.Answer(isToRace: false) is { } raise && Model.Table!.Turn < 2) Press(raise);
            else if (DuelPlay.Answer(isToRace: true) is not null) PvpDuelsMatchingScreen.Screen.Presenter.OnRacePreviousBet();
            if (Model is { OwnRaise.Amount: > 0, Table.IsFinished: true, Opponent: { } rival }
                && PvpDuelsMatchingScreen.Screen.View!.Lanes.Status.Text == "lbl_duel_left_it".Localize(rival.Name, Amounts.Format(Entry + 100))) isTold = true;
            return false;
        });
        Assert.True(isTold);
    }

    /// <summary>The rival matches the player's raise and raises further, while the player is asked whether to leave.</summary>
    [Fact]
    public void WhatLeavingCostsFollowsTheBank()
    {
        Meet();
        _games.Until(static () => Raise(turn: 0));
        var player = _games.Ann.Do(static () => Model.OwnRaise.Amount > 0) ? _games.Ann : _games.Ben;
        player.Do(static () => PvpDuelsMatchingScreen.Screen.CanHide());
        Sit(seconds: 1);
        Assert.Equal(Entry, player.Do(GetLoss));
        _games.Until(static () => Raise(turn: 1));
        Sit(seconds: 1);
        Assert.Equal(Entry + 100, player.Do(GetLoss));

        static decimal GetLoss() => PvpDuelsExitConfirmationPopup.Screen.Presenter.Model.Loss.Single().Amount;

        static bool Raise(int turn)
        {
            if (Model.Table!.Turn == turn && DuelPlay.Answer(isToRace: false) is { } raise) Press(raise);
            return Model.Table.Turn > turn;
        }
    }

    /// <summary>The player's countdown ends while the rival, whose turn it already is, takes their time.</summary>
    [Fact]
    public void APlayerWhoRaisesAtTheLastMomentStaysInTheDuel()
    {
        Meet();
        _games.Until(static () =>
        {
            if (Model.Table!.Turn == 1) return true;
            if (Model.Table.TurnEndTime - Services.GetTime() < TimeSpan.FromSeconds(.1) && DuelPlay.Answer(isToRace: false) is { } raise) Press(raise);
            return false;
        });
        Sit(seconds: 10);
        foreach (var player in new[] { _games.Ann, _games.Ben }) Assert.Equal(1, player.Do(static () => Model.Table?.Turn));
    }

    /// <param name="isLeaving">Whether the player has confirmed that they leave; otherwise, they have raised.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void TheAnswersStayHiddenUntilTheBackEndResponds(bool isLeaving)
    {
        Meet();
        var isAnnFirst = _games.Ann.Do(static () => Model.Table!.State == ScreenState.FistBet);
        var player = isAnnFirst ? _games.Ann : _games.Ben;
        Until(static () => DuelPlay.Answer(isToRace: false) is not null);
        Sit(seconds: 1); // a quick press does not bet
        player.Visit.Game.Link.IsStalled = true;
        if (isLeaving) Until(static () => Leave() || !Model.AllowToExitStakes);
        else player.Do(static () => { Press(DuelPlay.Answer(isToRace: false)!); return true; });
        Sit(seconds: 1);
        player.Do(static () =>
        {
            var duel = Services.Server.Journal!.Aggregate!;
            duel.Apply(new PvpStakesStatusEvent(Serializer.DeserializeFromJson<MatchStakesPod>(Serializer.SerializeToJson(duel.State!.StakesPod))!)); // the same turn, once more
            return true;
        });
        Sit(seconds: 1);
        Assert.Equal((false, true), player.Do(static () => (DuelPlay.Answer(isToRace: false) is not null, Screens.IsInStack<PvpDuelsMatchingScreen>())));

        player.Visit.Game.Link.IsStalled = false;
        if (isLeaving) player.Visit.Game.Link.OnCall = static _ => Fault.ResponseLost; // which is no refusal
        Sit(seconds: 1);
        player.Visit.Game.Link.OnCall = static _ => Fault.None;
        Until(() => isLeaving ? !Screens.IsInStack<PvpDuelsMatchingScreen>() : Model.Table!.Turn == 1);

        void Until(Func<bool> condition) => _games.Until(() => !isAnnFirst || condition(), () => isAnnFirst || condition());
    }

    /// <summary>The bet counts, but the player can bet again until the game receives its event.</summary>
    [Fact]
    public void APlayerWhoBetsAgainAfterALostResponseStaysInTheDuel()
    {
        Meet();
        var isAnnFirst = _games.Ann.Do(static () => Model.Table!.State == ScreenState.FistBet);
        var player = isAnnFirst ? _games.Ann : _games.Ben;
        var link = player.Visit.Game.Link;
        Raise();
        (link.OnCall, link.OnEvent) = (static _ => Fault.ResponseLost, static () => Fault.Lost);
        Sit(seconds: 1);
        Raise();
        Assert.False(player.Do(static () => InfoPopup.Screen.IsActive)); // the game already reports the connection
        (link.OnCall, link.OnEvent) = (static _ => Fault.None, static () => Fault.None);
        Sit(seconds: 3);
        foreach (var each in new[] { _games.Ann, _games.Ben }) Assert.Equal((true, 1), each.Do(static () => (Screens.IsInStack<PvpDuelsMatchingScreen>(), Model.Table?.Turn)));

        void Raise()
        {
            _games.Until(() => !isAnnFirst || CanRaise(), () => isAnnFirst || CanRaise());
            Sit(seconds: 1); // a quick press does not bet
            player.Do(static () =>
            {
                Press(DuelPlay.Answer(isToRace: false)!);
                return true;
            });
        }

        static bool CanRaise() => Screens.IsInputEnabled && DuelPlay.Answer(isToRace: false) is not null;
    }

    /// <summary>They are sent again after half a minute, when the turn is over.</summary>
    [Fact]
    public void LostEventsOfTheBettingCostNeitherTheTurnNorTheStake()
    {
        Meet();
        var isAnnFirst = _games.Ann.Do(static () => Model.Table!.State == ScreenState.FistBet);
        Raise(isAnnFirst, losesEvents: isAnnFirst);
        Raise(!isAnnFirst);
        Sit(seconds: 10); // so that the rival's countdown ends long before their own turn
        Raise(isAnnFirst, losesEvents: !isAnnFirst);
        Sit(seconds: 35);
        foreach (var player in new[] { _games.Ann, _games.Ben }) Assert.Equal((false, 19_800 - Entry), player.Do(static () => (Screens.IsInStack<PvpDuelsMatchingScreen>(), SocialVisit.Soft)));

        void Raise(bool isAnn, bool? losesEvents = null)
        {
            _games.Until(() => !isAnn || DuelPlay.Answer(isToRace: false) is not null, () => isAnn || DuelPlay.Answer(isToRace: false) is not null);
            Sit(seconds: 1); // a quick press does not bet
            if (losesEvents is { } isAnns) (isAnns ? _games.Ann : _games.Ben).Visit.Game.Link.OnEvent = static () => Fault.Lost;
            (isAnn ? _games.Ann : _games.Ben).Do(static () =>
            {
                Press(DuelPlay.Answer(isToRace: false)!);
                return true;
            });
            Sit(seconds: 1);
            foreach (var player in new[] { _games.Ann, _games.Ben }) player.Visit.Game.Link.OnEvent = static () => Fault.None;
        }
    }

    private static float? Progress(string mission) => Services.User.Game.PlayerState.MissionsState.Find(mission)?.Progress;

    private void Sit(int seconds)
    {
        var later = _games.Ann.Do(static () => Services.GetTime()) + TimeSpan.FromSeconds(seconds);
        _games.Until(() => Services.GetTime() > later);
    }

    private void Meet()
    {
        foreach (var player in new[] { _games.Ann, _games.Ben }) player.Do(static () => PvpDuelsMatchingScreen.OpenMatching());
        _games.Until(static () => Screens.CurrentScreen is PvpDuelsMatchingScreen { IsActive: true } && Model.Table is not null); // the table of this duel, not of the previous one
    }

    /// <summary>Raises while any raises are left, and then matches the stake. Returns true when the betting is over.</summary>
    private static bool Bet()
    {
        if (!Screens.IsInStack<PvpDuelsMatchingScreen>() || Model.Table is { IsFinished: true }) return true;
        if (Screens.IsInputEnabled && DuelPlay.Answer(isToRace: Model.Table!.Turn >= Raises) is { } answer) Press(answer);
        return false;
    }

    /// <summary>Drives, and returns true once the player has seen the result.</summary>
    /// <param name="slowSeconds">How long the player only waits at first.</param>
    private static Func<bool> Driver(double slowSeconds = 0)
    {
        TestDriver? driver = null;
        double? started = null;
        return () =>
        {
            if (DragRace.Current is not { } race) return false;
            if (race.DragRaceProvider is { RaceIsStarted: true }) started ??= GameTime.Now;
            if (slowSeconds == 0 || GameTime.Now > started + slowSeconds) (driver ??= new(Press)).Drive();
            return Screens.CurrentScreen is RaceResultScreen { IsActive: true };
        };
    }

    /// <summary>Leaves the duel in the way that costs the stake.</summary>
    private static bool Leave()
    {
        if (!Screens.IsInputEnabled) return false;
        if (Screens.CurrentScreen is PvpDuelsExitConfirmationPopup question) Press(question.View!.ConfirmButton);
        else if (Screens.CurrentScreen is PvpDuelsMatchingScreen duel) Press(duel.View!.Lanes.BackButton);
        return !Screens.IsInStack<PvpDuelsMatchingScreen>();
    }

    private static (bool? IsWin, float Own, float Rival, decimal Money) SeeResult()
    {
        var race = DragRace.Current!;
        return (race.IsWin, race.DragRaceProvider.PlayerFinishedTime, race.DragRaceProvider.OpponentFinishedTime, SocialVisit.Soft);
    }

    private static void Press(Control control)
    {
        UserInterface.Current.Select(control);
        Press(Key.Return);
    }

    private static void Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        Input.Feed(InputEvent.Release(key));
    }
}
