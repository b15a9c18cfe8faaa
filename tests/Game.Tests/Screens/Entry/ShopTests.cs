using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using QVX.Serialization;
using QVX.Tests.Session;
using QVX.Tests.Ui;
using QVX.UI;
using QVX.UI.InventoryRewardItems;
using QVX.UI.Tutorial;
using Vantra;
using Vantra.Ui;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

public sealed class ShopTests
{
    private const int Featured = 0, Daily = 1, Boxes = 2, Tickets = 3, Gems = 4, Club = 5;

    public enum Trouble { None, TwoPresses, AnotherOffer, AnotherTab, AnotherTabJustBefore, ReloadFails, Closed }

    private static ShopScreenModel Model => ShopScreen.GetPresenter().Model;

    [Fact]
    public void TwoKeyPressesBuyAnOffer()
    {
        using var game = Open();
        game.Give("hard", 10);
        var (tickets, gems) = (Amount("ticket_duel"), Amount("hard"));
        using var recorder = new PageRecorder();

        // A new player has no featured offers yet, so the shop starts with the daily deals.
        WaitForOffers(game);
        var tabs = ShopScreen.Screen.View!.MainTabGroup.Tabs;
        Assert.True(tabs[Daily].Toggle.IsOn);
        PressUntil(game, Key.Left, static selected => selected is Toggle);
        PressUntil(game, Key.Up, selected => selected == tabs[Daily].Toggle);
        Press(game, Key.Down, Key.Down, Key.Return);
        WaitForOffers(game);
        Press(game, Key.Right, Key.Right, Key.Right, Key.Return);
        Wait<ShopConfirmPopup>(game);
        game.Session.Run(.3); // a quick second press buys nothing
        Press(game, Key.Return);
        Wait<ShopScreen>(game);
        WaitForOffers(game);

        Assert.Equal((tickets + 2, gems - 2), (Amount("ticket_duel"), Amount("hard")));
        Assert.Empty(recorder.Faults);
        Press(game, Key.Escape);
        game.Session.Run(1);
        Assert.DoesNotContain(Screens.Stack, static screen => screen is ShopScreen);
        game.Session.AssertInSync();
    }

    /// <summary>The lesson about it is shown on top of the home page, which is not reopened.</summary>
    [Fact]
    public void TheStartersOfferIsOnTheHomePageAsSoonAsItIsAnnounced()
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

    [Theory, InlineData(false), InlineData(true)]
    public void TheStartersOfferIsAnnouncedUnlessItWasBoughtBefore(bool isBought)
    {
        using var visit = new SocialVisit();
        var offers = visit.Game.Run(Services.ShopService.GetRegularShop("featured"))!.CurrentTab!.Items!.Select(ShopItemModel.FromItem);
        var offer = offers.First(static offer => offer.CustomData?.LimitedPurchaseKey == MainScreenPresenter.OfferKey);
        if (isBought) visit.Game.Run(Services.ShopService.TryBuyItem(offer, "featured", null, null));
        visit.Game.Run(MainScreen.Open());
        visit.Game.Run(2);
        Assert.Equal(!isBought, Screens.IsInStack<TutorialPopup>());
    }

    [Fact]
    public void ThePlusBesideAnAmountLeadsToMoreOfIt()
    {
        using var game = Open();
        Services.Set<INavigator>(new GarageDeepLink());
        foreach (var (item, tab) in (ReadOnlySpan<(string, int)>)[("hard", Gems), ("ticket_duel", Tickets), ("ticket_division", Tickets)])
        {
            game.Session.Run(Services.Navigator.ToItemSource(Item(item)));
            WaitForOffers(game);
            Assert.Equal(ShopScreen.Screen.View!.TabViews[tab], Model.CurrentTabView);
        }
        game.Session.Run(Services.Navigator.ToItemSource(Item("soft"))); // coins are won in races, not sold
        Wait<StartRaceScreen>(game);
    }

    [Fact]
    public void TheShopNeverShowsAnotherTabThanTheRequestedOne()
    {
        using var game = Open();
        var opening = ShopScreen.OpenFor("gems");
        while (!opening.IsCompleted)
        {
            game.Session.Step();
            if (ShopScreen.Screen is not { IsActive: true, View: { } view }) continue;
            Assert.True(view.MainTabGroup.Tabs[Gems].Toggle.IsOn);
            Assert.DoesNotContain(view.TabViews, tab => tab.Object.ActiveSelf && tab != view.TabViews[Gems]);
        }
    }

    /// <summary>Without featured offers, the shop starts with the daily deals, also if those are already loaded.</summary>
    [Fact]
    public void TheShopStartsWithATabThatHasOffers()
    {
        using var game = Open();
        for (var visit = 0; visit < 3; visit++)
        {
            WaitForOffers(game);
            var shown = Assert.Single(ShopScreen.Screen.View!.TabViews, static view => view.Object.ActiveInHierarchy);
            Assert.Equal(TabType.DailyDeals, shown.TabType);
            game.Session.Run(ShopScreen.Close());
            game.Session.Run(ShopScreen.Open());
        }
    }

    [Fact]
    public void TheShopAppearsOnceItsFirstTabIsKnown()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        game.Session.Run(SettingsScreen.Open());
        game.Session.Link.IsStalled = true;
        var opening = ShopScreen.Open();
        for (var frame = 0; !opening.IsCompleted; frame++)
        {
            if (frame == 20) game.Session.Link.IsStalled = false;
            game.Session.Step();
            if (ShopScreen.Screen is { IsActive: true, View: { } view }) Assert.True(view.MainTabGroup.Tabs[Daily].Toggle.IsOn);
        }
    }

    /// <summary>Each confirmation causes exactly one purchase, in the tab where it was confirmed.</summary>
    [Theory]
    [InlineData(Trouble.None, 1), InlineData(Trouble.TwoPresses, 2), InlineData(Trouble.AnotherOffer, 2), InlineData(Trouble.AnotherTab, 1), InlineData(Trouble.AnotherTabJustBefore, 1), InlineData(Trouble.ReloadFails, 1), InlineData(Trouble.Closed, 1)]
    public void EachConfirmationIsOnePurchase(Trouble trouble, int bought)
    {
        using var game = Open();
        game.Give("soft", 5000);
        Choose(game, Gems);
        var offer = Model.Items[0];
        var (coins, gems) = (Amount("soft"), Amount("hard"));

        if (trouble == Trouble.AnotherTabJustBefore) ShopScreen.Screen.View!.MainTabGroup.Tabs[Tickets].SetToggleValue(true); // the gems are still visible
        ShopScreen.GetPresenter().OnShopItemClicked(offer);
        Wait<ShopConfirmPopup>(game);
        var popup = ShopConfirmPopup.GetPresenter();
        for (var i = 0; i < bought; i++) popup.OnBuyButtonClick(popup.Model);
        if (trouble == Trouble.AnotherOffer) ShopConfirmPopup.Show(Model.Items[1], null);
        if (trouble == Trouble.AnotherTab) ShopScreen.Screen.View!.MainTabGroup.Tabs[Tickets].SetToggleValue(true);
        if (trouble == Trouble.ReloadFails)
        {
            var calls = 0;
            game.Session.Link.OnCall = _ => ++calls is > 1 and < 6 ? Fault.Lost : Fault.None;
        }
        game.Session.Run(ShopConfirmPopup.Close());
        if (trouble == Trouble.Closed) game.Session.Run(ShopScreen.Close());
        game.Session.Run(8);
        game.Session.Link.OnCall = static _ => Fault.None;
        if (trouble == Trouble.Closed) game.Session.Run(ShopScreen.Open());
        ShopScreen.Screen.StartRepaintAsync(); // must not repeat the purchase
        game.Session.Run(2);
        game.Session.Run(Services.User.ReloadState());

        Assert.Equal((coins - bought * offer.Price.Amount, gems + bought * offer.Count), (Amount("soft"), Amount("hard")));
        Assert.False(Model.IsBusy);
        if (trouble == Trouble.AnotherTab) Assert.All(Model.Items, static item => Assert.StartsWith("ticket", item.CountItem!.Name));
    }

    /// <summary>On a slow connection, the offer seems to be for sale still.</summary>
    [Fact]
    public void AnOfferIsNotSoldAgainUntilItsPurchaseIsAnswered()
    {
        using var game = Open();
        var offer = BuyWithoutAnswer(game);
        ShopScreen.GetPresenter().OnShopItemClicked(offer);
        game.Session.Run(1);
        Assert.IsType<ShopScreen>(Screens.CurrentScreen);
    }

    [Fact]
    public void ABoxStaysOpenWhenAPurchaseFromBeforeEnds()
    {
        using var game = Open();
        BuyWithoutAnswer(game);
        ShopScreen.GetPresenter().OnShopItemClicked(Model.Items.Find(static item => item.ItemType == ShopItemType.Container)!);
        Wait<ShopRandomBoxConfirmPopup>(game);
        game.Session.Link.IsStalled = false;
        game.Session.Run(1);
        Assert.IsType<ShopRandomBoxConfirmPopup>(Screens.CurrentScreen);
    }

    [Fact]
    public void ATabThatIsSelectedDuringAPurchaseDoesNotKeepTheOffersOfTheOneBefore()
    {
        using var game = Open();
        BuyWithoutAnswer(game);
        var view = ShopScreen.Screen.View!;
        Assert.True(view.TabViews[Daily].Object.ActiveSelf);
        view.MainTabGroup.Tabs[Gems].SetToggleValue(true);
        game.Session.Run(1);
        Assert.False(view.TabViews[Daily].Object.ActiveSelf);

        view.MainTabGroup.Tabs[Daily].SetToggleValue(true); // its offers are known
        game.Session.Run(1);
        Assert.True(view.TabViews[Daily].Object.ActiveSelf);
    }

    [Fact]
    public void PressesDuringAPurchaseHaveAnEffectOnceItIsAnswered()
    {
        using var game = Open();
        game.Give("hard", 100);
        var bought = BuyWithoutAnswer(game);
        Assert.Equal("hard", bought.CountItem!.Name);
        var (presenter, gems, deals) = (ShopScreen.GetPresenter(), Amount("hard"), Model.Items.ConvertAll(static item => item.ShopId));
        var price = ShopService.RefreshPrice.Amount;
        for (var press = 0; press < 2; press++) presenter.OnRefreshDailyDealsShop();
        presenter.OnInfoShopItemClicked(Model.Items[0]);
        presenter.OnInfoShopItemClicked(Model.Items[1]);
        var chosen = Model.Items[1].Title!.Localize();
        game.Session.Link.IsStalled = false;
        Wait<ShopItemInfoPopup>(game);
        Assert.Contains(ShopItemInfoPopup.Screen.Object.GetAllBelow<Label>(), label => label.Text.Contains(chosen, StringComparison.Ordinal));
        game.Session.Run(2);
        Assert.NotEqual(deals, Model.Items.ConvertAll(static item => item.ShopId));
        Assert.Equal(gems + bought.Count - price, Amount("hard"));
    }

    /// <summary>The back end inside the game answers before the second click.</summary>
    [Fact]
    public void ADoubleClickPaysForNewDealsOnce()
    {
        using var game = Open();
        game.Give("hard", 100);
        Choose(game, Daily);
        var refresh = ShopScreen.Screen.View!.RefreshButton;
        TestWait.Until(() => refresh.IsUsable, game.Session.Step);
        game.Session.Run(.5);
        UserInterface.Current.Select(refresh);
        var (gems, price) = (Amount("hard"), ShopService.RefreshPrice.Amount);
        Press(game, Key.Return);
        game.Session.Run(.15);
        Press(game, Key.Return);
        game.Session.Run(1);
        Assert.Equal(gems - price, Amount("hard"));
    }

    /// <summary>The press was meant for those of the day before.</summary>
    [Fact]
    public void APressAtMidnightDoesNotReplaceTheNewDeals()
    {
        using var game = Open();
        game.Give("hard", 100);
        Choose(game, Daily);
        game.Session.Run(.5);
        UserInterface.Current.Select(ShopScreen.Screen.View!.RefreshButton);
        var (gems, old) = (Amount("hard"), Model.Items[0].ShopId);
        game.Session.Time.Advance(ShopsHelper.GetTimeToNextShop(Services.Balance.DailyDeals!, Services.GetTime()) - TimeSpan.FromSeconds(.5));
        TestWait.Until(() => Model.Items[0].ShopId != old, game.Session.Step);
        Press(game, Key.Return);
        game.Session.Run(1);
        Assert.Equal(gems, Amount("hard"));
    }

    /// <summary>The popup is open before a slow second click.</summary>
    [Fact]
    public void ADoubleClickOnAnOfferBuysNothing()
    {
        using var game = Open();
        game.Give("soft", 50000);
        Choose(game, Gems);
        var gems = Amount("hard");
        var card = ShopScreen.Screen.Object.GetAllBelow<ShopItemView>().First(static view => view.Object.ActiveInHierarchy);
        UserInterface.Current.Select(card.BuyButton);
        Press(game, Key.Return);
        game.Session.Run(.35);
        Press(game, Key.Return);
        game.Session.Run(2);
        Assert.Equal(gems, Amount("hard"));
    }

    [Fact]
    public void DealsThatWereLoadedBehindAnotherTabAreStillNew()
    {
        using var game = Open();
        Choose(game, Gems);
        game.Session.Time.Advance(TimeSpan.FromDays(1));
        game.Session.Link.IsStalled = true;
        var tabs = ShopScreen.Screen.View!.MainTabGroup.Tabs;
        tabs[Daily].SetToggleValue(true);
        tabs[Gems].SetToggleValue(true);
        game.Session.Link.IsStalled = false;
        game.Session.Run(1);
        Assert.True(Model.HasNewDeals);
        Choose(game, Daily);
        Choose(game, Gems);
        Assert.False(Model.HasNewDeals);
    }

    [Theory]
    [InlineData(Boxes)]
    [InlineData(Daily)]
    public void ABoxStaysUntilItIsOpenedAndShowsItsRealChances(int tab)
    {
        using var game = Open();
        game.Give("soft", 5000);
        game.Give("hard", 100);
        Choose(game, tab);
        ShopScreen.GetPresenter().OnShopItemClicked(Model.Items.Find(static item => item.ItemType == ShopItemType.Container)!);
        Wait<ShopRandomBoxConfirmPopup>(game);
        var popup = ShopRandomBoxConfirmPopup.Screen;
        Assert.Equal(1, popup.Presenter.Contents.Sum(static content => content.Chance), 3);
        Assert.Contains(popup.Object.GetAllBelow<Label>(), static label => label.Text.EndsWith("(x2)", StringComparison.Ordinal)); // for each of two

        popup.View!.OnBuyButtonClick();
        Press(game, Key.Escape);
        Assert.Same(popup, Screens.CurrentScreen);
        game.Session.Run(3);
        Assert.IsType<SpecialRewardsPopup>(Screens.CurrentScreen);
        Assert.False(popup.IsActive);
    }

    /// <summary>The information is shown before the purchase and on the item itself.</summary>
    [Fact]
    public void APlayerSeesTheNameAndTheEffectsOfAWorkshop()
    {
        using var game = Open();
        Locales.Load(Path.Combine(AppContext.BaseDirectory, "content", "locales"));
        var bundle = game.Session.Run(Services.ShopService.GetShopBundleById("shop_club_hall_2"));
        var workshop = Assert.Single(ShopContent.Of(bundle));
        Assert.Equal("shop_token_hall_2".Localize(), workshop.Name);
        Assert.Equal("Works faster: Styling <b>30%</b> · Service <b>8%</b> · Upgrade <b>8%</b>", workshop.Bonuses.ElementAt(1));

        var card = new RewardAmountItem { Amount = new(), Title = new(), Icon = new() };
        Scenes.Active.Add(new SceneObject("reward") { card, new SceneObject("amount") { card.Amount }, new SceneObject("title") { card.Title }, new SceneObject("icon") { card.Icon } });
        card.Repaint(new global::Server.Data.Orvane.Item { ItemId = "hall_2", ItemName = "hall_2", ItemClass = "Workshop" });
        Assert.Equal(workshop.Name, card.Title.Text);
    }

    /// <summary>No further race would unlock another one.</summary>
    [Fact]
    public void APlayerWhoHasBoughtAllFeaturedOffersIsNotSentToTheCampaignForMore()
    {
        using var game = Open(hasWonAll: true);
        game.Give("soft", 1_000_000);
        Choose(game, Featured);
        foreach (var offer in Model.Items.ToArray()) game.Session.Run(Services.ShopService.TryBuyItem(offer, "featured", null, null));
        Choose(game, Gems);
        Choose(game, Featured);
        Assert.Equal(["lbl_shop_sold_out".Localize(), "lbl_shop_once".Localize()],
            ShopScreen.Screen.Object.Find("empty")!.GetAllBelow<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void RefreshedDealsAreKeptAndOldOnesExpire()
    {
        using var game = Open();
        game.Give("hard", 100);
        Choose(game, Daily);
        var first = Ids();

        ShopScreen.GetPresenter().OnRefreshDailyDealsShop();
        WaitForOffers(game);
        var second = Ids();
        Choose(game, Gems);
        Choose(game, Daily);
        Assert.NotEqual(first, second);
        Assert.Equal(second, Ids());

        var calls = 0;
        game.Session.Link.OnCall = _ => calls++ == 0 ? Fault.ResponseLost : Fault.None;
        ShopScreen.GetPresenter().OnRefreshDailyDealsShop();
        WaitForOffers(game);
        Assert.NotEqual(second, Ids()); // the refresh was paid for
        second = Ids();

        TestWait.Until(static () => Model.CurrentTabView!.Object.GetAllBelow<RawImage>().All(static picture => picture.Texture is not null), game.Session.Step);
        using var recorder = new PageRecorder();
        game.Session.Run(.1);
        game.Session.Time.Advance(TimeSpan.FromDays(1));
        // Missions also end at midnight, so the page may be repainted before its countdown has ended.
        ShopScreen.GetPresenter().UpdateModel();
        ShopScreen.Screen.View!.Repaint(Model);
        game.Session.Run(1);
        WaitForOffers(game);
        Assert.NotEqual(second, Ids());
        Assert.False(Model.HasNewDeals); // the player is looking at them
        Assert.Empty(recorder.Faults);

        static string Ids() => string.Join(' ', Model.Items.Select(static item => item.ShopId));
    }

    /// <summary>The back end listed the deals just before midnight.</summary>
    [Fact]
    public void DealsThatArriveAfterTheirDayAreReplaced()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        var session = game.Session;
        session.Run(SettingsScreen.Open());
        var deals = session.Run(Services.ShopService.GetDailyDealsShop("tab_2_daily"))!;
        session.Link.Answers["GetDailyShopCall"] = Serializer.SerializeToJson(new GetShopCallResult(deals, false));
        session.Time.Advance(ShopsHelper.GetTimeToNextShop(Services.Balance.DailyDeals!, Services.GetTime()) - TimeSpan.FromSeconds(.8));
        session.Link.OnCall = static _ => Fault.Delayed; // first the featured offers, then the deals
        session.Run(ShopScreen.Open());
        TestWait.Until(static () => Model is { IsBusy: false, CurrentTabView.TabType: TabType.DailyDeals }, session.Step);
        session.Link.Answers.Clear();
        session.Run(2);
        Assert.NotEqual(deals.CurrentTab!.Items![0].ShopEntityId, Model.Items[0].ShopId);
    }

    [Fact]
    public void ATabWithoutOffersFollowsAnotherWithoutAFlicker()
    {
        using var game = Open();
        ShopScreen.Screen.View!.MainTabGroup.Tabs[Featured].SetToggleValue(true);
        game.Session.Run(1);
        using var recorder = new PageRecorder();
        game.Session.Run(.1);
        recorder.ExpectChange();
        ShopScreen.Screen.View.MainTabGroup.Tabs[Club].SetToggleValue(true);
        game.Session.Run(1);
        Assert.Equal(ShopScreen.Screen.View.TabViews[Club], Model.CurrentTabView);
        Assert.Empty(recorder.Faults);
    }

    /// <summary>Without featured offers, the shop moves on to the daily deals in the next frame, unless another tab was selected by then.</summary>
    [Fact]
    public void ASelectedTabStaysOpen()
    {
        using var game = Open();
        var view = ShopScreen.Screen.View!;
        view.ResetToggles();
        ShopScreen.GetPresenter().UpdateModel();
        view.Repaint(Model);
        Choose(game, Gems);
        Assert.Equal(view.TabViews[Gems], Model.CurrentTabView);
    }

    [Fact]
    public void TheFocusIsOnAButtonThatCanBePressedAlsoIfTheOfferIsTooExpensive()
    {
        using var game = Open();
        ShopConfirmPopup.Show(new() { Price = new(Services.Balance.GetItem("hard"), 1_000_000) }, null);
        Wait<ShopConfirmPopup>(game);
        Assert.True(UserInterface.Current.Selected is { IsUsable: true });
    }

    /// <summary>Prices of the highest class, with a longer word than "Buy".</summary>
    [Fact]
    public void TheWholePriceFitsOnTheBuyButton()
    {
        using var game = Open();
        ShopConfirmPopup.Show(new() { Price = new(Services.Balance.GetItem("soft"), 20_700), CustomData = new() { OriginalPrice = 32_200 } }, null);
        Wait<ShopConfirmPopup>(game);
        var button = ShopConfirmPopup.Screen.Object.GetAllBelow<PurchaseFooter>().Single().BuyButton;
        var words = button.Object.Find("words")!;
        Assert.InRange(words.Get<Row>()!.ContentWidth * words.Transform.LocalScale.X, 1, button.Rect.Size.X);
    }

    [Fact]
    public void TheInfoKeyAlsoWorksIfThePlayerCanAffordNothing()
    {
        using var game = Open();
        Choose(game, Gems);
        Press(game, Key.I);
        Wait<ShopItemInfoPopup>(game);
    }

    [Fact]
    public void ARepaintDoesNotChangeWhichOfferTheInfoKeyExplains()
    {
        using var game = Open();
        Choose(game, Gems);
        var tab = ShopScreen.Screen.View!.TabViews[Gems];
        tab.Focus(tab.Object.GetAllBelow<ShopItemView>().Last());
        var focused = tab.Focused;
        tab.Repaint(Model.Items);
        Assert.Same(focused, tab.Focused);
    }

    [Fact]
    public void TheInfoKeyExplainsAnExpensiveOfferAlsoAfterARepaint()
    {
        using var game = Open();
        game.Give("soft", 250 - Amount("soft")); // enough for one offer
        Choose(game, Gems);
        var tab = ShopScreen.Screen.View!.TabViews[Gems];
        PressUntil(game, Key.Right, static selected => selected is Button { Icon: not null });
        var focused = tab.Focused!;
        Assert.True(focused.InfoButton.IsSelected);
        tab.Repaint(Model.Items);
        Assert.Same(focused, tab.Focused);
    }

    /// <summary>Otherwise, a player who compares expensive offers would begin at the tabs each time.</summary>
    [Fact]
    public void TheDetailsOfAnOfferReturnTheFocusToTheirButton()
    {
        using var game = Open();
        Choose(game, Gems);
        PressUntil(game, Key.Right, static selected => selected is Button);
        var details = UserInterface.Current.Selected;
        Press(game, Key.Return);
        Wait<ShopItemInfoPopup>(game);
        Press(game, Key.Escape);
        TestWait.Until(static () => UserInterface.Current.Selected?.Object.GetAbove<ShopScreen>() is not null, game.Session.Step);
        Assert.Same(details, UserInterface.Current.Selected);
    }

    [Theory, InlineData("Icons/Offers/missing"), InlineData(null)]
    public void AnOfferWithoutAPictureDoesNotShowThatOfAnother(string? picture)
    {
        using var game = Open();
        Choose(game, Gems);
        ShopConfirmPopup.Show(Model.Items[0], null);
        var image = ShopConfirmPopup.Screen.Object.GetAllBelow<RawImage>(includeInactive: true).First(static image => image.Object.Name == "picture");
        TestWait.Until(() => image.Texture is not null, game.Session.Step);
        game.Session.Run(ShopConfirmPopup.Close());

        ShopConfirmPopup.Show(new() { ImageUrl = picture }, null);
        Wait<ShopConfirmPopup>(game);
        TestWait.Until(static () => !ShopConfirmPopup.Screen.Object.GetAllBelow<LoadingIndicator>().Any(static waiting => waiting.Object.ActiveInHierarchy), game.Session.Step);
        Assert.Null(image.Texture);
    }

    [Fact]
    public void ABoxOpensBeforeASlowShopHasListedItsContents()
    {
        using var game = Open();
        Choose(game, Boxes);
        game.Session.Link.IsStalled = true;
        ShopScreen.GetPresenter().OnShopItemClicked(Model.Items[0]);
        Wait<ShopRandomBoxConfirmPopup>(game);
        Assert.True(ShopRandomBoxConfirmPopup.Screen.IsActive);

        game.Session.Link.IsStalled = false;
        game.Session.Run(1);
        Assert.NotEmpty(ShopRandomBoxConfirmPopup.Screen.Object.GetAllBelow<ChanceRow>());
    }

    [Fact]
    public void TheContentsOfAnOfferDoNotAppearOverAnotherScreen()
    {
        using var game = Open();
        Choose(game, Boxes);
        game.Session.Link.IsStalled = true;
        ShopScreen.GetPresenter().OnInfoShopItemClicked(Model.Items[0]);
        game.Session.Run(ShopScreen.Close());
        game.Session.Link.IsStalled = false;
        game.Session.Run(1);
        Assert.IsType<SettingsScreen>(Screens.CurrentScreen);
    }

    private static NewPlayerGame Open(bool hasWonAll = false)
    {
        var game = new NewPlayerGame();
        game.BuyFirstCar(); // unlocks the shop
        if (hasWonAll) game.Session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) }));
        game.Session.Run(SettingsScreen.Open()); // any screen to return to
        game.Session.Run(ShopScreen.Open());
        game.Session.Run(1);
        return game;
    }

    /// <summary>Buys a daily deal on a connection that is stalled from then on.</summary>
    private static ShopItemModel BuyWithoutAnswer(NewPlayerGame game)
    {
        game.Give("soft", 1000);
        Choose(game, Daily);
        var offer = Model.Items.Find(static item => item.ItemType != ShopItemType.Container)!;
        game.Session.Link.IsStalled = true;
        ShopScreen.GetPresenter().OnShopItemClicked(offer);
        Wait<ShopConfirmPopup>(game);
        ShopConfirmPopup.Screen.View!.OnBuyButtonClick();
        Wait<ShopScreen>(game);
        game.Session.Run(1);
        return offer;
    }

    private static void Choose(NewPlayerGame game, int tab)
    {
        ShopScreen.Screen.View!.MainTabGroup.Tabs[tab].SetToggleValue(true);
        WaitForOffers(game);
    }

    private static void WaitForOffers(NewPlayerGame game)
    {
        for (var i = 0; i < 600 && (i < 4 || Model.IsBusy); i++) game.Session.Step();
        game.Session.Run(.1);
        Assert.NotEmpty(Model.Items);
    }

    private static void Wait<T>(NewPlayerGame game) where T : BaseScreen
    {
        for (var i = 0; i < 600 && Screens.CurrentScreen is not T { IsActive: true, Planimator.Playing: false }; i++) game.Session.Step();
        Assert.IsType<T>(Screens.CurrentScreen);
        game.Session.Run(.1);
    }

    private static void PressUntil(NewPlayerGame game, Key key, Func<Control?, bool> isThere)
    {
        for (var i = 0; i < 6 && !isThere(UserInterface.Current.Selected); i++) Press(game, key);
    }

    private static void Press(NewPlayerGame game, params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            Input.Feed(InputEvent.Press(key));
            game.Session.Step();
            Input.Feed(InputEvent.Release(key));
            game.Session.Step();
        }
    }
}
