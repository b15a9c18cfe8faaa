using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

public sealed class DivisionBoardTests
{
    /// <summary>The player's row is at its place in the list, and stays visible at the edge while that place is not.</summary>
    [Fact]
    public void AfterAWonRaceThePlayerIsOnTheLeaderboard()
    {
        using var game = new NewPlayerGame();
        GameApp.Register();
        Scenes.Load("Test/Empty");
        game.BuyFirstCar();
        game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 4, 5) }));
        game.Give("ticket_division", 5);
        var mode = Player.GameBalance.GetRaceByMode(RaceMode.Divisions);
        var start = game.Session.Run(Services.Server.StartRace(mode.Name, mode.Mode));
        Assert.True(start.Success);
        game.Session.Run(20);
        game.Session.Run(Services.Server.FinishRace(start.RaceId!, 14.2f, CarRaceStats.Empty, win: true));

        var presenter = new DivisionsScreenPresenter();
        game.Session.Run(presenter.UpdateModel());
        game.Session.Run(presenter.LoadLeaderboard());
        var (model, view) = (presenter.Model, new LeadersBoardView());
        var own = Assert.Single(model.SubdivisionLeaderBoard, driver => driver.PlayerId == Player.PlayerId);
        Assert.Equal((40, own.Rank), (own.Score, model.PlayerItem!.Rank));

        Scenes.Active.Add(new SceneObject("canvas") { new Vantra.Ui.Canvas(), view.Build(Vantra.Ui.Place.At(0, 0, 436, 728)) });
        view.Repaint(model);
        game.Session.Run(.2);
        Assert.Equal(own.Rank > 9, view.LeadersList.Pinned.ActiveSelf);
        view.LeadersList.Scroll.FocusOnItem(view.LeadersList.Scroll.Object.GetAllBelow<LeaderBoardListItemView>().Single(row => row.Row.IsChosen).Rect);
        game.Session.Run(.2);
        Assert.False(view.LeadersList.Pinned.ActiveSelf);

        // Keys can select all places, even past the row that stays visible.
        view.LeadersList.Scroll.Position = default;
        var rows = view.LeadersList.Scroll.Object.GetAllBelow<LeaderBoardListItemView>().ToArray();
        Vantra.Ui.UserInterface.Current.Select(rows[0].Row);
        foreach (var _ in rows[1..])
        {
            Input.Feed(InputEvent.Press(Key.Down));
            game.Session.Step();
            Input.Feed(InputEvent.Release(Key.Down));
            game.Session.Step();
        }
        Assert.Same(rows[^1].Row, Vantra.Ui.UserInterface.Current.Selected);
    }

    [Fact]
    public void ThePagePromisesOnlyRewardsThatArePaid()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        var (level, carClass, view) = (Player.GameBalance.Subdivisions[0], Player.CurrentCar!.State.Balance.CarClass, new SubdivisionRewardInfoView());
        Scenes.Active.Add(new SceneObject("canvas") { new Vantra.Ui.Canvas(), view.Build(Vantra.Ui.Place.At(0, 0, 396, 100)) });
        Assert.Single(GetPromised());
        Assert.Empty(GetPromised(isLast: true)); // the leaderboard is not loaded yet
        Player.PlayerState.FinishedSubdivisions.Add(DivisionsHelper.BuildDivisionLeaderboardName(level.Name, carClass));
        Assert.Empty(GetPromised());

        IEnumerable<UIPrice> GetPromised(bool isLast = false)
        {
            view.Repaint(isLast, [], level, carClass);
            return view.Object.GetAllBelow<UIPrice>();
        }
    }

    [Fact]
    public void WithoutAResponseTheLevelIsStillShownAndTheNextVisitTriesAgain()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        var presenter = new DivisionsScreenPresenter();
        game.Session.Run(presenter.UpdateModel());

        game.Session.Link.OnCall = _ => Fault.Lost;
        game.Session.Run(presenter.LoadLeaderboard());
        var model = presenter.Model;
        Assert.Equal((LeaderboardState.NoAnswer, "band_01"), (model.LeaderboardState, model.SubdivisionBalance!.Name));
        game.Session.Link.OnCall = _ => Fault.None;
        game.Session.Run(presenter.LoadLeaderboard());
        Assert.Equal(LeaderboardState.Loaded, model.LeaderboardState);
        Assert.NotEmpty(model.SubdivisionLeaderBoard);
    }

    /// <summary>By then, half of the points are gone, and the player is on a lower level.</summary>
    [Fact]
    public void APlayerOnThePageWhenTheSeasonEndsSeesTheNextOne()
    {
        using var visit = new SocialVisit();
        var points = Services.User.CurrentCarBalance!.CarClass.DivisionCurrency;
        visit.Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(points, 450), "")));
        visit.Game.Run(DivisionsScreen.Open());
        var model = DivisionsScreen.GetPresenter().Model;
        visit.Until(() => model is { LeaderboardState: LeaderboardState.Loaded, SeasonEnd: not null });

        visit.Game.Time.Advance(model.SeasonEnd!.Value - Services.GetTime());

        visit.Until(() => model is { SeasonNumber: 2, PlayerPoints: 225, LeaderboardState: LeaderboardState.Loaded });
        var level = model.SubdivisionBalance!;
        Assert.All(model.SubdivisionLeaderBoard, driver => Assert.InRange(driver.Score, level.MinPoints, level.MaxPoints));
        Assert.Equal(225, model.PlayerItem!.Score);
    }

    [Fact]
    public void TheListOfClassesShowsTheNextSeasonWhenOneHasEnded()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(DivisionsTierScreen.Open());
        var model = DivisionsTierScreen.GetPresenter().Model;
        visit.Until(() => model is { SeasonNumber: 1, SeasonEnd: not null });

        visit.Game.Time.Advance(model.SeasonEnd!.Value - Services.GetTime());
        visit.Until(() => model.SeasonNumber == 2 && model.SeasonEnd > Services.GetTime());
    }
}
