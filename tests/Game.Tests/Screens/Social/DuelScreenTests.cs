using Q2Z.Extensions;
using QVX.BackEnd;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote;
using QVX.Race;
using QVX.SerializationData.Items;
using QVX.SerializationData.Leaderboard;
using QVX.Tests.Session;
using QVX.Tests.Ui;
using QVX.UI;
using QVX.UI.InventoryAmount;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class DuelScreenTests
{
    private static PvpDuelsMatchingScreenModel Model => PvpDuelsMatchingScreen.Screen.Presenter.Model;

    /// <summary>There is no race server, so both players get their stakes back.</summary>
    [Fact]
    public void StakesAreRaisedInTurnsAndReturnedIfThereIsNoRace()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsStartScreen.Open());
        visit.Wait<PvpDuelsStartScreen>();
        visit.Press(Key.Return);
        visit.Wait<PvpDuelsMatchingScreen>();
        Assert.Equal(ScreenState.OpponentSearching, Model.CurrentState);
        visit.Until(() => Model.Table is not null);
        var entry = Services.Balance.Stakes!.EntryStake.Amount;
        Assert.Equal((2 * entry, 20_000 - entry), (Model.Table!.Bank.Amount, SocialVisit.Soft));
        Assert.True(UnfinishedDuel.WasStakeLost()); // checked at the next start, in case the game is closed now

        var hasRaised = false;
        while (Model.Table is { IsFinished: false })
        {
            visit.Until(() => Model.Table is null or { IsFinished: true } || DuelPlay.Answer(hasRaised) is not null);
            if (Model.Table is null or { IsFinished: true }) break;
            var turn = Model.Table.Turn;
            visit.Press(DuelPlay.Answer(hasRaised)!);
            Assert.Null(DuelPlay.Answer(hasRaised)); // the button cannot be pressed twice
            hasRaised = true;
            visit.Until(() => Model.Table is null || Model.Table.Turn > turn || Model.Table.IsFinished);
        }
        visit.Wait<PvpDuelsStartScreen>();
        visit.Until(() => SocialVisit.Soft == 20_000);
    }

    [Fact]
    public void TheLeaderboardCountsDownToTheEndOfItsSeasonAndContinuesWithTheNext()
    {
        using var visit = new SocialVisit();
        using var recorder = new PageRecorder();
        visit.Game.Link.IsStalled = true;
        visit.Game.Run(PvpDuelsLeaderboardScreen.Open());
        visit.Game.Link.IsStalled = false;
        var model = PvpDuelsLeaderboardScreen.GetPresenter().Model;
        visit.Until(() => model is { SeasonNumber: 1, TimeRemaining: not null });
        visit.Game.Run(1);
        Assert.Empty(recorder.Faults);

        visit.Game.Time.Advance(model.TimeRemaining!.Value);
        visit.Until(() => model is { SeasonNumber: 2, IsLoading: false } && model.TimeRemaining > TimeSpan.Zero);

        PvpDuelsLeaderboardScreen.GetPresenter().OnSelectSeason(1);
        visit.Until(() => PvpDuelsLeaderboardScreen.Screen.Object.GetAllBelow<Label>().Any(
            static label => label.Object.ActiveInHierarchy && label.Text == "lbl_divisions_season".Localize(1)));

        // Back to the running one, which also ends.
        PvpDuelsLeaderboardScreen.GetPresenter().OnSelectSeason(2);
        visit.Until(() => model.TimeRemaining > TimeSpan.Zero);
        visit.Game.Time.Advance(model.TimeRemaining!.Value);
        visit.Until(() => model is { SeasonNumber: 3, IsLoading: false });
        Assert.False(model.SelectedSeason.IsFinished);
    }

    [Fact]
    public void ASeasonThatEndsWhileThePreviousOneIsShownIsFollowedByTheNext()
    {
        using var visit = new SocialVisit(time: new(new(2026, 3, 1, 22, 0, 0, DateTimeKind.Utc))); // two hours before the end
        visit.Game.Run(PvpDuelsLeaderboardScreen.Open());
        var (presenter, model) = (PvpDuelsLeaderboardScreen.GetPresenter(), PvpDuelsLeaderboardScreen.GetPresenter().Model);
        visit.Until(() => model is { SeasonNumber: 2, IsLoading: false });
        presenter.OnSelectSeason(1);
        visit.Until(() => model.SelectedSeason.IsFinished);
        visit.Game.Time.Advance(TimeSpan.FromHours(2));

        presenter.OnSelectSeason(2);

        visit.Until(() => model is { SeasonNumber: 3, IsLoading: false });
    }

    /// <summary>The message leads to the title page. The duel would go on without the player, who would lose their stake.</summary>
    [Fact]
    public void AChangedTokenIsReportedOnlyAfterADuel()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        new NftReloadPrompt().Show().Forget();
        visit.Until(static () => Model.Table is not null);
        visit.Game.Run(1);
        Assert.IsType<PvpDuelsMatchingScreen>(Screens.CurrentScreen);
        visit.Until(static () => Screens.CurrentScreen is MsgPopup);
    }

    /// <summary>The next track takes its turn when the duel has been set up, but the player does not see the rival yet.</summary>
    [Fact]
    public void TheTrackOfAFoundDuelIsThatOfItsRace()
    {
        using var visit = new SocialVisit();
        var track = new CurrentTrackInRotationModel();
        visit.Game.Time.Advance(track.EndsIn - TimeSpan.FromSeconds(6));
        visit.Game.Run(PvpMatchingScreen.OpenMatching());
        visit.Until(static () => Services.Server.Journal?.Aggregate?.State is { MatchId.Length: > 0 });
        visit.Game.Time.Advance(track.EndsIn);
        Screens.ReportChange();
        var model = PvpMatchingScreen.Screen.Presenter.Model;
        visit.Until(() => model.IsMatched);
        Assert.Equal(track.Balance.Track.Name, model.Track!.Name);
    }

    /// <summary>The step grows as long as the key is held.</summary>
    [Fact]
    public void ABetStaysAtItsMaximumHoweverLongTheKeyIsHeld()
    {
        using var visit = new SocialVisit();
        PvpDuelsBetControlView control = new();
        Screens.CurrentScreen!.Object.Add(control.Build("raise", Place.At(0, 0, 436, 304)));
        control.SetRange(new(Services.Balance.GetItem("soft"), 5000), 100);
        UserInterface.Current.Select(control.Stepper.GetBelow<BetAmountField>()!);
        for (var frame = 0; frame < 60 * 12; frame++)
        {
            Input.Feed(InputEvent.Press(Key.Right) with { IsRepeat = frame > 0 });
            visit.Game.Step();
        }
        var bet = 0;
        control.OnActionButtonClicked += amount => bet = amount;
        visit.Press(control.ActionButton);
        Assert.Equal(5000, bet);
    }

    [Fact]
    public void TheBankAppearsOnce()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        using var recorder = new PageRecorder();
        visit.Until(() =>
        {
            if (PvpDuelsMatchingScreen.GetPresenter().Model.Table is not null) return true;
            recorder.ExpectChange(); // a rival may be found in any frame
            return false;
        });
        visit.Game.Run(2);
        Assert.Empty(recorder.Faults);
    }

    /// <summary>The own place among them is marked.</summary>
    [Fact]
    public void ThePrizesBelongToTheListedLeaderboard()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsLeaderboardScreen.Open());
        var (presenter, model) = (PvpDuelsLeaderboardScreen.GetPresenter(), PvpDuelsLeaderboardScreen.GetPresenter().Model);
        visit.Until(() => model is { IsLoading: false, Items.Count: > 0 });
        presenter.SelectLeaderboardType(LeaderboardType.SoftCoin);
        visit.Until(() => model.IsLoading);
        Assert.Equal(LeaderboardNames.StakesTimeLeaderboardName, model.Rewards[0].LeaderboardName);
        visit.Until(() => !model.IsLoading);
        Assert.Equal(LeaderboardNames.StakesSoftLeaderboardName, model.Rewards[0].LeaderboardName);
    }

    [Fact]
    public void LeavingASearchIsFreeAndLeavingTheBettingHasAPrice()
    {
        using var visit = new SocialVisit();
        visit.Game.Link.IsStalled = true; // not even the call that starts the search gets a response
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Wait<PvpDuelsMatchingScreen>();
        visit.Game.Run(1);
        visit.Press(Key.Escape);
        visit.Until(() => !Screens.IsInStack<PvpDuelsMatchingScreen>());
        visit.Game.Link.IsStalled = false;
        visit.Game.Run(10); // a player who has left is not matched
        Assert.Equal(20_000, SocialVisit.Soft);

        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Until(() => Model is { Table: not null, AllowToExitStakes: true });
        visit.Game.Run(1); // earlier, the player may not know of the rival yet
        visit.Press(Key.Escape);
        visit.Wait<PvpDuelsExitConfirmationPopup>();
        visit.Press(Key.Escape); // means staying
        visit.Wait<PvpDuelsMatchingScreen>();
        visit.Press(Key.Escape);
        visit.Wait<PvpDuelsExitConfirmationPopup>();
        visit.Press(PvpDuelsExitConfirmationPopup.Screen.View!.ConfirmButton);
        visit.Until(() => !Screens.IsInStack<PvpDuelsMatchingScreen>());
        visit.Game.Run(1);
        Assert.Equal(20_000 - Services.Balance.Stakes!.EntryStake.Amount, SocialVisit.Soft);
        Assert.False(UnfinishedDuel.WasStakeLost()); // the player already knows
        Assert.Empty(visit.Errors);
    }

    /// <summary>An error in the betting closes all pages. The player gets the stake back, and spends it.</summary>
    [Fact]
    public void AStakeThatCameBackAfterAnErrorIsNotCalledLostAtTheNextStart()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Until(() => Model.Table is not null);
        Screens.CloseAll();
        visit.Until(() => SocialVisit.Soft == 20_000);
        visit.Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(Services.Balance.ItemMapping.SoftCurrencyItem, -1000), "")));
        Assert.False(UnfinishedDuel.WasStakeLost());
    }

    /// <summary>The player has waited for their turn, and knows the answer.</summary>
    [Fact]
    public void AnAnswerInADuelCanBePressedAsSoonAsItAppears()
    {
        using var visit = new SocialVisit();
        BeginWithATurn(visit);
        visit.Game.Run(.3);
        visit.Press(Key.Return);
        Assert.Null(DuelPlay.Answer(isToRace: true));
    }

    /// <summary>The answer below is selected again while the question is closing.</summary>
    [Fact]
    public void ADoublePressOnStayingInADuelDoesNotBet()
    {
        using var visit = new SocialVisit();
        BeginWithATurn(visit);
        visit.Game.Run(1);
        var turn = Model.Table!.Turn;
        visit.Press(Key.Escape);
        visit.Wait<PvpDuelsExitConfirmationPopup>();
        visit.Press(Key.Return);
        visit.Game.Run(.25);
        visit.Press(Key.Return);
        visit.Game.Run(.1);
        Assert.Equal((turn, true), (Model.Table!.Turn, DuelPlay.Answer(isToRace: true) is not null));
    }

    /// <summary>The rival appears while the player is leaving the search.</summary>
    [Fact]
    public void APlayerWhoLeavesASearchIsNotAskedWhetherToLeaveTheDuel()
    {
        using var visit = new SocialVisit();
        visit.Game.Link.OnCall = static _ => Fault.Delayed;
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Until(static () => Services.Server.Journal?.Aggregate?.State is { MatchId.Length: > 0 });
        visit.Press(Key.Escape);
        visit.Until(static () => Model.Table is not null);
        visit.Press(Key.Escape);
        visit.Until(static () => !Screens.IsInStack<PvpDuelsMatchingScreen>());
        Assert.IsType<ScreenA>(Screens.CurrentScreen);
        visit.Until(static () => SocialVisit.Soft == 20_000);
    }

    /// <summary>The game also said that there was no rival.</summary>
    [Fact]
    public void APlayerWhoContinuesElsewhereDuringASearchIsOnlyToldThat()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        var elsewhere = new AggregateRemoteClient<GameAggregate>(new(visit.Game.Link) { SessionId = "another", Queue = Services.Server.Connection.Queue, Time = visit.Game.Time });
        visit.Game.Run(elsewhere.Execute(new(Services.User.Game.PlayerId, new RevalidateOrvaneStateCommand())));
        visit.Until(static () => !Screens.IsInStack<PvpDuelsMatchingScreen>());
        visit.Game.Run(1);
        Assert.Equal([SessionErrors.AnotherSession], visit.Game.Errors.Select(static error => error.Message));
        Assert.False(InfoPopup.Screen.IsActive, InfoPopup.Screen.MessageLabel.Text);
    }

    /// <summary>The game also said that there was no rival.</summary>
    [Fact]
    public void ALostConnectionIsOnlyReportedAsSuch()
    {
        using var visit = new SocialVisit();
        visit.Game.Link.OnCall = static _ => Fault.Lost;
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Until(() => visit.Game.Errors.Count > 0);
        visit.Game.Run(1.5);
        Assert.False(InfoPopup.Screen.IsActive, InfoPopup.Screen.MessageLabel.Text);
    }

    /// <summary>The message leads to the title page. A short break of the connection would cost the stake, because the duel goes on.</summary>
    [Fact]
    public void ALostConnectionIsReportedInADuelOnlyIfItStaysDead()
    {
        using var visit = new SocialVisit();
        AppErrorsHandler.Create();
        visit.Game.Run(PvpDuelsMatchingScreen.Open()); // without a search, it stays open like a long betting
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException());
        visit.Game.Run(60);
        Assert.False(Screens.IsInStack<ErrorPopup>());
        visit.Game.Link.IsStalled = true;
        visit.Until(static () => Screens.IsInStack<ErrorPopup>());
    }

    /// <summary>The message about the connection would replace the reason, or appear again after the restart.</summary>
    [Fact]
    public void APlayerWhoContinuesElsewhereDuringADuelIsOnlyToldThat()
    {
        using var visit = new SocialVisit();
        AppErrorsHandler.Create();
        visit.Game.Run(PvpDuelsMatchingScreen.Open());
        var errors = Scenes.Find<AppErrorsHandler>()!;
        errors.ShowToPlayer(new TimeoutException());
        errors.ShowToPlayer(new ApplicationException(SessionErrors.AnotherSession));
        visit.Until(static () => Screens.IsInStack<ErrorPopup>());
        visit.Game.Run(PvpDuelsMatchingScreen.Close());
        visit.Game.Run(1);
        Assert.Equal("lbl_log_in_another_device".Localize(), ErrorPopup.Screen.Message.Text);
    }

    /// <summary>Another page would cancel the search, and going back would lead to a search that never ends.</summary>
    [Fact]
    public void NoButtonOfTheHoldingsLeadsAwayFromASearch()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Game.Link.IsStalled = true;
        var holdings = PvpDuelsMatchingScreen.Screen.Object.GetAllBelow<InventoryAmountItem>();
        foreach (var button in holdings.SelectMany(static holding => holding.Object.GetAllBelow<Button>()).ToArray())
        {
            visit.Press(button);
            visit.Game.Run(1);
            Assert.IsType<CurrencyWikiScreen>(Screens.CurrentScreen);
            visit.Press(Key.Escape);
            visit.Wait<PvpDuelsMatchingScreen>();
        }
        visit.Game.Link.IsStalled = false;
        visit.Until(() => Model.Table is not null);
    }

    [Fact]
    public void ASimpleDuelReturnsTheTicketIfThereIsNoRace()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpStartScreen.Open());
        visit.Wait<PvpStartScreen>();
        var tickets = Services.User.Inventory!.GetAmount(PvpStartScreen.Screen.Presenter.Model.Race!.Ticket!);
        visit.Press(Key.Return);
        visit.Wait<PvpMatchingScreen>();
        visit.Until(() => PvpMatchingScreen.Screen.Presenter.Model.Opponent is not null);
        visit.Press(Key.Escape); // too late
        visit.Wait<PvpStartScreen>();
        visit.Game.Run(1);
        Assert.Equal(tickets, Services.User.Inventory!.GetAmount(PvpStartScreen.Screen.Presenter.Model.Race.Ticket!));
        Assert.Equal(0, Services.User.Game.PlayerState.MissionsState.Find("once_ticket_010")!.Progress);
    }

    /// <summary>In the race, the rival's car must have the look shown on its card.</summary>
    [Fact]
    public void ASimpleDuelLeadsToTheLineOfItsRaceServer()
    {
        using var visit = new SocialVisit(raceHost: new RaceHost(TestContent.Cars));
        visit.Game.Run(PvpStartScreen.Open());
        visit.Wait<PvpStartScreen>();
        visit.Press(Key.Return);
        visit.Wait<PvpMatchingScreen>();
        visit.Until(() => PvpMatchingScreen.Screen.Presenter.Model.Opponent is not null);
        AppErrorsHandler.Create();
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(new TimeoutException()); // a short break, which is over before the race
        var look = PvpMatchingScreen.Screen.Presenter.Model.Opponent!.Look!.Value.Dress();
        visit.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Assert.Equal((true, 2), (DragRace.Current!.IsOnline, DragRace.Current.DragRaceProvider.Cars.Count));
        Assert.Equal(look.UnderglowColor.ToColor(), DragRace.Current.DragRaceProvider.OpponentCar!.Customizer!.UnderglowColor);

        // A player who leaves the race and wants another one is told what to wait for.
        visit.Press(Key.Escape);
        visit.Wait<ConfirmPopup>();
        visit.Press(ConfirmPopup.Screen.View!.ConfirmButton);
        visit.Wait<PvpStartScreen>();
        visit.Press(Key.Return);
        visit.Until(() => InfoPopup.Screen.IsActive);
        Assert.Equal("lbl_duel_notover".Localize(), InfoPopup.Screen.MessageLabel.Text);
    }

    /// <summary>Begins a duel, and waits until the player can answer.</summary>
    private static void BeginWithATurn(SocialVisit visit)
    {
        while (true)
        {
            visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
            visit.Until(static () => DuelPlay.Answer(isToRace: true) is not null || Screens.CurrentScreen is MsgPopup);
            if (Screens.CurrentScreen is not MsgPopup) break;
            visit.Wait<MsgPopup>(); // the rival had the first turn, and wanted to race at once
            visit.Press(Key.Escape);
            visit.Wait<ScreenA>();
        }
    }
}
