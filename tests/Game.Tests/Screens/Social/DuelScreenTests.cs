using Q2Z.Extensions;
using QVX.BackEnd;
using QVX.Race;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class DuelScreenTests
{
    private static PvpDuelsMatchingScreenModel Model => PvpDuelsMatchingScreen.Screen.Presenter.Model;

    /// <summary>There is no race server here, so both get back what they have put in.</summary>
    [Fact]
    public void StakesAreRaisedInTurnsAndComeBackWhenTheRaceDoesNot()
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
        Assert.True(OpenDuel.WasLost()); // what the next start asks, should the game be closed now

        var hasRaised = false;
        while (Model.Table is { IsFinished: false })
        {
            visit.Until(() => Model.Table is null or { IsFinished: true } || DuelPlay.Answer(hasRaised) is not null);
            if (Model.Table is null or { IsFinished: true }) break;
            var turn = Model.Table.Turn;
            visit.Press(DuelPlay.Answer(hasRaised)!);
            Assert.Null(DuelPlay.Answer(hasRaised)); // no second press
            hasRaised = true;
            visit.Until(() => Model.Table is null || Model.Table.Turn > turn || Model.Table.IsFinished);
        }
        visit.Wait<PvpDuelsStartScreen>();
        visit.Until(() => SocialVisit.Soft == 20_000);
    }

    [Fact]
    public void TheBoardCountsDownToTheEndOfItsSeasonAndGoesOnWithTheNext()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(PvpDuelsLeaderboardScreen.Open());
        var model = PvpDuelsLeaderboardScreen.GetPresenter().Model;
        visit.Until(() => model is { SeasonNumber: 1, TimeRemaining: not null });

        visit.Game.Time.Advance(model.TimeRemaining!.Value);
        visit.Until(() => model is { SeasonNumber: 2, IsLoading: false } && model.TimeRemaining > TimeSpan.Zero);

        PvpDuelsLeaderboardScreen.GetPresenter().OnSelectSeason(1);
        visit.Until(() => PvpDuelsLeaderboardScreen.Screen.Object.GetAllBelow<Label>().Any(
            static label => label.Object.ActiveInHierarchy && label.Text == "lbl_divisions_season".Localize(1)));
    }

    [Fact]
    public void ASearchIsLeftFreelyAndTheBettingAtItsPrice()
    {
        using var visit = new SocialVisit();
        visit.Game.Link.IsHeld = true; // not even the search's own call has an answer yet
        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Wait<PvpDuelsMatchingScreen>();
        visit.Game.Run(1);
        visit.Press(Key.Escape);
        visit.Until(() => !Screens.IsInStack<PvpDuelsMatchingScreen>());
        visit.Game.Link.IsHeld = false;
        visit.Game.Run(10); // nobody comes for who has gone
        Assert.Equal(20_000, SocialVisit.Soft);

        visit.Game.Run(PvpDuelsMatchingScreen.OpenMatching());
        visit.Until(() => Model is { Table: not null, AllowToExitStakes: true });
        visit.Game.Run(1); // sooner, he may not have heard of his rival
        visit.Press(Key.Escape);
        visit.Wait<PvpDuelsExitConfirmationPopup>();
        visit.Press(Key.Escape); // is to stay
        visit.Wait<PvpDuelsMatchingScreen>();
        visit.Press(Key.Escape);
        visit.Wait<PvpDuelsExitConfirmationPopup>();
        visit.Press(PvpDuelsExitConfirmationPopup.Screen.View!.ConfirmButton);
        visit.Until(() => !Screens.IsInStack<PvpDuelsMatchingScreen>());
        visit.Game.Run(1);
        Assert.Equal(20_000 - Services.Balance.Stakes!.EntryStake.Amount, SocialVisit.Soft);
        Assert.False(OpenDuel.WasLost()); // he knows it
        Assert.Empty(visit.Errors);
    }

    [Fact]
    public void APlainDuelGivesTheTicketBackWhenThereIsNoRace()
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
    }

    /// <summary>There the rival's car looks as his card has shown it.</summary>
    [Fact]
    public void APlainDuelLeadsToTheLineOfItsServer()
    {
        using var visit = new SocialVisit(raceHost: new RaceHost(TestContent.Cars));
        visit.Game.Run(PvpStartScreen.Open());
        visit.Wait<PvpStartScreen>();
        visit.Press(Key.Return);
        visit.Wait<PvpMatchingScreen>();
        visit.Until(() => PvpMatchingScreen.Screen.Presenter.Model.Opponent is not null);
        var look = PvpMatchingScreen.Screen.Presenter.Model.Opponent!.Look!.Value.Dress();
        visit.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        Assert.Equal((true, 2), (DragRace.Current!.IsOnline, DragRace.Current.DragRaceProvider.Cars.Count));
        Assert.Equal(look.UnderglowColor.ToColor(), DragRace.Current.DragRaceProvider.OpponentCar!.Customizer!.UnderglowColor);

        // Who leaves it and wants another hears what he waits for.
        visit.Press(Key.Escape);
        visit.Wait<ConfirmPopup>();
        visit.Press(ConfirmPopup.Screen.View!.ConfirmButton);
        visit.Wait<PvpStartScreen>();
        visit.Press(Key.Return);
        visit.Until(() => Screens.IsInStack<InfoPopup>());
        Assert.Equal("lbl_duel_notover".Localize(), InfoPopup.Screen.MessageLabel.Text);
    }
}
