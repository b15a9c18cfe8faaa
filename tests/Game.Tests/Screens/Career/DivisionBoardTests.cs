using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using static QVX.Tests.TestEvening;

namespace QVX.Tests;

public sealed class DivisionBoardTests
{
    /// <summary>He stands in his place in the list; where that is out of sight, his row stays in view.</summary>
    [Fact]
    public void AfterAWonRaceThePlayerIsOnTheBoard()
    {
        using var evening = new TestEvening();
        GameApp.Register();
        Scenes.Load("Test/Empty");
        evening.BuyFirstCar();
        evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        evening.Give("ticket_division", 5);
        var mode = Player.GameBalance.GetRaceByMode(RaceMode.Divisions);
        var start = evening.Session.Run(Services.Server.StartRace(mode.Name, mode.Mode));
        Assert.True(start.Success);
        evening.Session.Run(20);
        evening.Session.Run(Services.Server.FinishRace(start.RaceId!, 14.2f, CarRaceStats.Empty, win: true));

        var presenter = new DivisionsScreenPresenter();
        evening.Session.Run(presenter.UpdateModel());
        evening.Session.Run(presenter.LoadBoard());
        var (model, view) = (presenter.Model, new LeadersBoardView());
        var own = Assert.Single(model.SubdivisionLeaderBoard, driver => driver.PlayerId == Player.PlayerId);
        Assert.Equal((40, own.Rank), (own.Score, model.PlayerItem!.Rank));

        Scenes.Active.Add(new SceneObject("canvas") { new Vantra.Ui.Canvas(), view.Build(Vantra.Ui.Place.At(0, 0, 436, 728)) });
        view.Repaint(model);
        evening.Session.Run(.2);
        Assert.Equal(own.Rank > 9, view.LeadersList.Pinned.ActiveSelf);
        view.LeadersList.Scroll.FocusOnItem(view.LeadersList.Scroll.Object.GetAllBelow<LeaderBoardListItemView>().Single(row => row.Row.IsChosen).Rect);
        evening.Session.Run(.2);
        Assert.False(view.LeadersList.Pinned.ActiveSelf);

        // Keys come to all places, also past the row that stays in view.
        view.LeadersList.Scroll.Position = default;
        var rows = view.LeadersList.Scroll.Object.GetAllBelow<LeaderBoardListItemView>().ToArray();
        Vantra.Ui.Interface.Current.Select(rows[0].Row);
        foreach (var _ in rows[1..])
        {
            Input.Feed(InputEvent.Press(Key.Down));
            evening.Session.Step();
            Input.Feed(InputEvent.Release(Key.Down));
            evening.Session.Step();
        }
        Assert.Same(rows[^1].Row, Vantra.Ui.Interface.Current.Selected);
    }

    [Fact]
    public void WithoutAnAnswerTheLevelIsShownAllTheSameAndTheNextLookAsksAgain()
    {
        using var evening = new TestEvening();
        evening.BuyFirstCar();
        var presenter = new DivisionsScreenPresenter();
        evening.Session.Run(presenter.UpdateModel());

        evening.Session.Link.OnCall = _ => Fault.Lost;
        evening.Session.Run(presenter.LoadBoard());
        var model = presenter.Model;
        Assert.Equal((BoardState.NoAnswer, "band_01"), (model.BoardState, model.SubdivisionBalance!.Name));
        evening.Session.Link.OnCall = _ => Fault.None;
        evening.Session.Run(presenter.LoadBoard());
        Assert.Equal(BoardState.Loaded, model.BoardState);
        Assert.NotEmpty(model.SubdivisionLeaderBoard);
    }

    /// <summary>Half of his points are gone then, and with them his level.</summary>
    [Fact]
    public void WhoLooksOnWhileTheSeasonEndsSeesTheNextOne()
    {
        using var visit = new SocialVisit();
        var points = Services.User.CurrentCarBalance!.CarClass.DivisionCurrency;
        visit.Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(points, 450), "")));
        visit.Game.Run(DivisionsScreen.Open());
        var model = DivisionsScreen.GetPresenter().Model;
        visit.Until(() => model is { BoardState: BoardState.Loaded, SeasonEnd: not null });

        visit.Game.Time.Advance(model.SeasonEnd!.Value - Services.GetTime());

        visit.Until(() => model is { SeasonNumber: 2, PlayerPoints: 225, BoardState: BoardState.Loaded });
        var level = model.SubdivisionBalance!;
        Assert.All(model.SubdivisionLeaderBoard, driver => Assert.InRange(driver.Score, level.MinPoints, level.MaxPoints));
        Assert.Equal(225, model.PlayerItem!.Score);
    }

    [Fact]
    public void TheClassesOfTheDivisionsStandInTheNextSeasonWhenOneHasEnded()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(DivisionsTierScreen.Open());
        var model = DivisionsTierScreen.GetPresenter().Model;
        visit.Until(() => model is { SeasonNumber: 1, SeasonEnd: not null });

        visit.Game.Time.Advance(model.SeasonEnd!.Value - Services.GetTime());
        visit.Until(() => model.SeasonNumber == 2 && model.SeasonEnd > Services.GetTime());
    }
}
