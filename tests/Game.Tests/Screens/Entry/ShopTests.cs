using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Tests.Session;
using QVX.Tests.Ui;
using QVX.UI;
using QVX.UI.InventoryRewardItems;
using Vantra;
using Vantra.Ui;
using static QVX.Tests.TestEvening;

namespace QVX.Tests;

public sealed class ShopTests
{
    private const int Featured = 0, Daily = 1, Boxes = 2, Tickets = 3, Gems = 4;

    public enum Trouble { None, TwoPresses, AnotherOffer, AnotherTab, AnotherTabJustBefore, ReloadFails, Closed }

    private static ShopScreenModel Model => ShopScreen.GetPresenter().Model;

    [Fact]
    public void TwoPressesBuyByKeysAlone()
    {
        using var evening = Open();
        evening.Give("hard", 10);
        var (tickets, gems) = (Amount("ticket_duel"), Amount("hard"));

        // A new player has no offers of the evening yet: he sees the deals of the day.
        WaitForOffers(evening);
        var tabs = ShopScreen.Screen.View!.MainTabGroup.Tabs;
        Assert.True(tabs[Daily].Toggle.IsOn);
        PressUntil(evening, Key.Left, static selected => selected is Toggle);
        PressUntil(evening, Key.Up, selected => selected == tabs[Daily].Toggle);
        Press(evening, Key.Down, Key.Down, Key.Return);
        WaitForOffers(evening);
        Press(evening, Key.Right, Key.Right, Key.Right, Key.Return);
        Wait<ShopConfirmPopup>(evening);
        Press(evening, Key.Return);
        Wait<ShopScreen>(evening);
        WaitForOffers(evening);

        Assert.Equal((tickets + 2, gems - 2), (Amount("ticket_duel"), Amount("hard")));
        Press(evening, Key.Escape);
        evening.Session.Run(1);
        Assert.DoesNotContain(Screens.Stack, static screen => screen is ShopScreen);
        evening.Session.AssertSame();
    }

    /// <summary>Its lesson stands over the home page, which is not opened anew behind it.</summary>
    [Fact]
    public void TheStartersOfferIsOnTheHomePageAsSoonAsItIsTold()
    {
        using var stage = new ScreenStage();
        GameApp.Register();
        stage.Finish(DemoPlayer.SignIn("kettra_boxen"));
        stage.Finish(MainScreen.Open());
        stage.Run(1);
        Assert.Null(MainScreen.GetPresenter().Model.Offer);

        stage.Finish(Services.User.Execute(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey)));
        stage.Run(1);
        Assert.NotNull(MainScreen.GetPresenter().Model.Offer);
    }

    [Fact]
    public void ThePlusBesideAnAmountLeadsToMoreOfIt()
    {
        using var evening = Open();
        Services.Set<IWays>(new GarageDeepLink());
        foreach (var (item, tab) in (ReadOnlySpan<(string, int)>)[("hard", Gems), ("ticket_duel", Tickets), ("ticket_division", Tickets)])
        {
            evening.Session.Run(Services.Ways.ToMore(Item(item)));
            WaitForOffers(evening);
            Assert.Equal(ShopScreen.Screen.View!.TabViews[tab], Model.CurrentTabView);
        }
        evening.Session.Run(Services.Ways.ToMore(Item("soft"))); // won, not sold
        Wait<StartRaceScreen>(evening);
    }

    /// <summary>Without offers of the evening it begins with the deals of the day, also when those are known already.</summary>
    [Fact]
    public void ItOpensWithSomethingForSale()
    {
        using var evening = Open();
        for (var visit = 0; visit < 3; visit++)
        {
            WaitForOffers(evening);
            var shown = Assert.Single(ShopScreen.Screen.View!.TabViews, static view => view.Object.ActiveInHierarchy);
            Assert.Equal(TabType.DailyDeals, shown.TabType);
            evening.Session.Run(ShopScreen.Close());
            evening.Session.Run(ShopScreen.Open());
        }
    }

    /// <summary>A purchase is made as often as it was confirmed, and in the shop that it was confirmed in.</summary>
    [Theory]
    [InlineData(Trouble.None, 1), InlineData(Trouble.TwoPresses, 2), InlineData(Trouble.AnotherOffer, 2), InlineData(Trouble.AnotherTab, 1), InlineData(Trouble.AnotherTabJustBefore, 1), InlineData(Trouble.ReloadFails, 1), InlineData(Trouble.Closed, 1)]
    public void WhatIsConfirmedIsBought(Trouble trouble, int bought)
    {
        using var evening = Open();
        evening.Give("soft", 5000);
        Choose(evening, Gems);
        var offer = Model.Items[0];
        var (coins, gems) = (Amount("soft"), Amount("hard"));

        if (trouble == Trouble.AnotherTabJustBefore) ShopScreen.Screen.View!.MainTabGroup.Tabs[Tickets].SetToggleValue(true); // the gems are still there
        ShopScreen.GetPresenter().OnShopItemClicked(offer);
        Wait<ShopConfirmPopup>(evening);
        var popup = ShopConfirmPopup.GetPresenter();
        for (var i = 0; i < bought; i++) popup.OnBuyButtonClick(popup.Model);
        if (trouble == Trouble.AnotherOffer) ShopConfirmPopup.Show(Model.Items[1], null);
        if (trouble == Trouble.AnotherTab) ShopScreen.Screen.View!.MainTabGroup.Tabs[Tickets].SetToggleValue(true);
        if (trouble == Trouble.ReloadFails)
        {
            var calls = 0;
            evening.Session.Link.OnCall = _ => ++calls is > 1 and < 6 ? Fault.Lost : Fault.None;
        }
        evening.Session.Run(ShopConfirmPopup.Close());
        if (trouble == Trouble.Closed) evening.Session.Run(ShopScreen.Close());
        evening.Session.Run(8);
        evening.Session.Link.OnCall = static _ => Fault.None;
        if (trouble == Trouble.Closed) evening.Session.Run(ShopScreen.Open());
        ShopScreen.Screen.StartRepaintAsync(); // must not buy it once more
        evening.Session.Run(2);
        evening.Session.Run(Services.User.ReloadState());

        Assert.Equal((coins - bought * offer.Price.Amount, gems + bought * offer.Count), (Amount("soft"), Amount("hard")));
        Assert.False(Model.IsBusy);
        if (trouble == Trouble.AnotherTab) Assert.All(Model.Items, static item => Assert.StartsWith("ticket", item.CountItem!.Name));
    }

    [Theory]
    [InlineData(Boxes)]
    [InlineData(Daily)]
    public void ABoxStaysUntilItIsOpenAndShowsTrueChances(int tab)
    {
        using var evening = Open();
        evening.Give("soft", 5000);
        evening.Give("hard", 100);
        Choose(evening, tab);
        ShopScreen.GetPresenter().OnShopItemClicked(Model.Items.Find(static item => item.ItemType == ShopItemType.Container)!);
        Wait<ShopRandomBoxConfirmPopup>(evening);
        var popup = ShopRandomBoxConfirmPopup.Screen;
        Assert.Equal(1, popup.Presenter.Contents.Sum(static content => content.Chance), 3);
        Assert.Contains(popup.Object.GetAllBelow<Label>(), static label => label.Text.EndsWith("(x2)", StringComparison.Ordinal)); // for each of two

        popup.View!.OnBuyButtonClick();
        Press(evening, Key.Escape);
        Assert.Same(popup, Screens.CurrentScreen);
        evening.Session.Run(3);
        Assert.IsType<SpecialRewardsPopup>(Screens.CurrentScreen);
        Assert.False(popup.IsActive);
    }

    /// <summary>Before he pays, and on what he gets.</summary>
    [Fact]
    public void APlayerReadsWhatAWorkshopIsCalledAndWhatItDoes()
    {
        using var evening = Open();
        Locales.Load(Path.Combine(AppContext.BaseDirectory, "content", "locales"));
        var bundle = evening.Session.Run(Services.ShopService.GetShopBundleById("shop_club_hall_2"));
        var workshop = Assert.Single(ShopContent.Of(bundle));
        Assert.Equal("shop_token_hall_2".Localize(), workshop.Name);
        Assert.Equal("Works faster: Styling <b>30%</b> · Service <b>8%</b> · Upgrade <b>8%</b>", workshop.Uses.ElementAt(1));

        var card = new RewardAmountItem { Amount = new(), Title = new(), Icon = new() };
        Scenes.Active.Add(new SceneObject("reward") { card, new SceneObject("amount") { card.Amount }, new SceneObject("title") { card.Title }, new SceneObject("icon") { card.Icon } });
        card.Repaint(new global::Server.Data.Orvane.Item { ItemId = "hall_2", ItemName = "hall_2", ItemClass = "Workshop" });
        Assert.Equal(workshop.Name, card.Title.Text);
    }

    /// <summary>No race brings him another.</summary>
    [Fact]
    public void WhoHasBoughtAllOffersOfTheEveningIsNotSentToTheCampaignForMore()
    {
        using var evening = Open(hasWonAll: true);
        evening.Give("soft", 1_000_000);
        Choose(evening, Featured);
        foreach (var offer in Model.Items.ToArray()) evening.Session.Run(Services.ShopService.TryBuyItem(offer, "featured", null, null));
        Choose(evening, Gems);
        Choose(evening, Featured);
        Assert.Equal(["lbl_shop_sold_out".Localize(), "lbl_shop_once".Localize()],
            ShopScreen.Screen.Object.Find("empty")!.GetAllBelow<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void NewDealsStayAndOldOnesEnd()
    {
        using var evening = Open();
        evening.Give("hard", 100);
        Choose(evening, Daily);
        var first = Ids();

        ShopScreen.GetPresenter().OnRefreshDailyDealsShop();
        WaitForOffers(evening);
        var second = Ids();
        Choose(evening, Gems);
        Choose(evening, Daily);
        Assert.NotEqual(first, second);
        Assert.Equal(second, Ids());

        var calls = 0;
        evening.Session.Link.OnCall = _ => calls++ == 0 ? Fault.AnswerLost : Fault.None;
        ShopScreen.GetPresenter().OnRefreshDailyDealsShop();
        WaitForOffers(evening);
        Assert.NotEqual(second, Ids()); // it was paid for
        second = Ids();

        evening.Session.Time.Advance(TimeSpan.FromDays(1));
        // Missions end at midnight, too: the page may be shown anew before its countdown has come to the end.
        ShopScreen.GetPresenter().UpdateModel();
        ShopScreen.Screen.View!.Repaint(Model);
        evening.Session.Run(1);
        WaitForOffers(evening);
        Assert.NotEqual(second, Ids());

        static string Ids() => string.Join(' ', Model.Items.Select(static item => item.ShopId));
    }

    private static TestEvening Open(bool hasWonAll = false)
    {
        var evening = new TestEvening();
        evening.BuyFirstCar(); // the shop opens with it
        if (hasWonAll) evening.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) }));
        evening.Session.Run(SettingsScreen.Open()); // some screen to come back to
        evening.Session.Run(ShopScreen.Open());
        evening.Session.Run(1);
        return evening;
    }

    private static void Choose(TestEvening evening, int tab)
    {
        ShopScreen.Screen.View!.MainTabGroup.Tabs[tab].SetToggleValue(true);
        WaitForOffers(evening);
    }

    private static void WaitForOffers(TestEvening evening)
    {
        for (var i = 0; i < 600 && (i < 4 || Model.IsBusy); i++) evening.Session.Step();
        evening.Session.Run(.1);
        Assert.NotEmpty(Model.Items);
    }

    private static void Wait<T>(TestEvening evening) where T : BaseScreen
    {
        for (var i = 0; i < 600 && Screens.CurrentScreen is not T { IsActive: true, Planimator.Playing: false }; i++) evening.Session.Step();
        Assert.IsType<T>(Screens.CurrentScreen);
        evening.Session.Run(.1);
    }

    private static void PressUntil(TestEvening evening, Key key, Func<Control?, bool> isThere)
    {
        for (var i = 0; i < 6 && !isThere(Interface.Current.Selected); i++) Press(evening, key);
    }

    private static void Press(TestEvening evening, params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            Input.Feed(InputEvent.Press(key));
            evening.Session.Step();
            Input.Feed(InputEvent.Release(key));
            evening.Session.Step();
        }
    }
}
