using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class MainScreenTests
{
    [Fact]
    public void TheNextRewardOfASeasonAppearsWhenThePreviousOneHasClosed()
    {
        using var visit = new SocialVisit();
        visit.Game.Link.IsStalled = true; // the back end does not know these rewards
        foreach (var item in (string[])["soft", "hard"]) AddReward(item);
        MainScreen.GetPresenter().ShowUserPendingReward().Forget();
        visit.Wait<DivisionEndRewardPopup>();
        visit.Press(Key.Escape);

        var (popup, hasClosed) = (DivisionEndRewardPopup.Screen, false);
        visit.Until(() =>
        {
            hasClosed |= !popup.IsActive;
            return popup.Presenter.Model.RewardItems[0].ItemName == "hard";
        });
        Assert.True(hasClosed);
    }

    /// <summary>A season is settled by the player's first call after its end, which may be the one that starts a race or the search for a rival.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void TheRewardOfASeasonWaitsWhileARaceLoadsAndDuringTheBetting(bool isBetting)
    {
        using var visit = new SocialVisit();
        visit.Game.Link.IsStalled = true;
        if (isBetting) visit.Game.Run(PvpDuelsMatchingScreen.Open());
        else visit.Game.Run(LoadingScreen.Open());
        var page = Screens.CurrentScreen;
        AddReward("soft");
        MainScreen.GetPresenter().ShowUserPendingReward().Forget();
        visit.Game.Run(1);
        Assert.Same(page, Screens.CurrentScreen);

        if (isBetting) visit.Game.Run(PvpDuelsMatchingScreen.Close());
        else Preloader.Close();
        visit.Wait<DivisionEndRewardPopup>();
    }

    /// <summary>"Trocar de carro" is half as long again as "Change car".</summary>
    [Fact]
    public void ALongMenuTitleCanBePressedAtItsEnd()
    {
        using var visit = new SocialVisit();
        Locales.Load(Path.Combine(AppContext.BaseDirectory, "content", "locales"));
        Locales.Selected = Locales.All.Single(static locale => locale.Code == "pt-BR");
        visit.Game.Run(MainScreen.Open());
        visit.Game.Run(.1);
        Assert.All(MainScreen.Screen.Object.GetAllBelow<MenuEntry>(), static entry =>
        {
            var title = entry.Object.GetAllBelow<Label>().Single().Rect;
            var end = entry.Button.Rect.ToLocalPoint(title.ToWorldPoint(new(title.Area.Max, 0)));
            Assert.InRange(end.X, entry.Button.Rect.Area.Min.X, entry.Button.Rect.Area.Max.X);
        });
    }

    /// <summary>For example an error, or a race that loads.</summary>
    [Fact]
    public void TheRewardOfASeasonIsShownUntilThePlayerHasClosedIt()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.User.Execute(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey))); // it would cover the reward
        visit.Game.Link.IsStalled = true;
        AddReward("soft");
        MainScreen.GetPresenter().ShowUserPendingReward().Forget();
        visit.Wait<DivisionEndRewardPopup>();
        Screens.CloseAll();
        visit.Game.Run(1);

        visit.Game.Run(MainScreen.Open());
        visit.Wait<DivisionEndRewardPopup>();
        visit.Press(Key.Return);
        visit.Wait<MainScreen>();
        MainScreen.Screen.StartRepaintAsync();
        visit.Game.Run(1);
        Assert.IsType<MainScreen>(Screens.CurrentScreen);
    }

    /// <summary>The back end settles the season with the first call after its end.</summary>
    [Fact]
    public void APlayerLearnsOnceWhatTheyHaveWonInASeason()
    {
        using var visit = new SocialVisit();
        var points = Services.User.CurrentCarBalance!.CarClass.DivisionCurrency;
        visit.Game.Run(Services.User.Execute(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey)));
        visit.Game.Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new(points, 9000), "")));
        visit.Game.Run(MainScreen.Open());
        var soft = SocialVisit.Soft;
        visit.Game.Time.Advance(TestContent.City.Seasons.Length);
        visit.Wait<DivisionEndRewardPopup>();
        var reward = DivisionEndRewardPopup.GetPresenter().Model.RewardItems;
        Assert.Equal(SocialVisit.Soft - soft, reward.GetAmount("soft"));

        visit.Press(Key.Return);
        visit.Wait<MainScreen>();
        visit.Game.Run(Services.User.ReloadState());
        Assert.All(Services.User.Game.PlayerState.Notifications, static notification => Assert.True(notification.IsRead));
        visit.Game.AssertInSync();
    }

    [Fact]
    public void AMemberIsNotSaidToHaveNoClubWhileItIsUnknown()
    {
        using var visit = new SocialVisit();
        visit.Game.Run(Services.Club.CreateClub("Night Shift", "NSHFT", "We never sleep", "emblem_01_cat"));
        visit.Game.Restart();
        Services.Set(new RaceEvents());
        Services.MakeGameServices();
        visit.Game.Link.Answers["FetchPlayerClubCall"] = "cut off";
        visit.Game.SignIn();
        var presenter = MainScreen.GetPresenter();
        Assert.Equal("Rookie 1", GetLine());
        visit.Game.Link.Answers.Clear();
        visit.Until(static () => Services.Club.Exist);
        Assert.Equal("Rookie 1 · Night Shift", GetLine());

        string GetLine()
        {
            visit.Game.Run(presenter.UpdateModel());
            return presenter.Model.UserLine;
        }
    }

    private static void AddReward(string item) =>
        Services.User.Game.PlayerState.Notifications.Add(new PlayerRewardNotify { NotificationId = item, Reward = [new ItemAmount(Services.Balance.GetItem(item), 5)] });
}
