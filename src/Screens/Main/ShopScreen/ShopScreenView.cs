using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ShopScreenView : ScreenView<ShopScreenModel, ShopScreenPresenter>
{
    private readonly SceneObject _newDeals = new("news", active: false) { Place.At(22, 18, 20, 20, Align.TopRight), new NewsDot() };
    private readonly Countdown _shopTimer = new();
    private readonly UIPrice _refreshShopPrice = new();
    private readonly SceneObject _shopPreloader = new("waiting", active: false) { Place.OnScreen(1013, 540, 120, 48, Align.Center), new LoadingIndicator() };

    /// <summary>Shown if nothing is for sale or the shop does not answer.</summary>
    private readonly Label _emptyTitle = new() { Role = new(56, 850, 75), Align = Align.Center }, _emptyText = new() { Role = Style.PopupBody, Color = Style.SecondText, Align = Align.Center };
    private SceneObject _deals = null!, _empty = null!;
    private ShopTabView? _shown;
    private decimal _refreshPrice = -1;

    /// <summary>Whether it is not known yet with which tab the shop begins.</summary>
    public bool IsOpening { get; private set; }

    /// <summary>Pays for new daily deals.</summary>
    public Button RefreshButton { get; } = new() { RestsAtFirst = true };

    public UIShopTabGroup MainTabGroup { get; } = new();
    public List<ShopTabView> TabViews { get; } = [];

    protected override SceneObject Build()
    {
        ToggleGroup group = new() { Rule = ToggleRule.NoneByCode };
        var offers = new SceneObject("offers");
        var column = TabTile.Column(group,
            Tab(Icon.Gift, "featured", "shop_tab_1_featured", TabType.FeaturedDrops),
            Tab(Icon.Clock, "tab_2_daily", "shop_tab_2_daily", TabType.DailyDeals, _newDeals),
            Tab(Icon.Box, "boxes", "shop_tab_3_boxes", TabType.RandomBoxes),
            Tab(Icon.Ticket, "tickets", "shop_tab_4_tickets", TabType.Grid),
            Tab(Icon.CoinHard, "gems", "shop_tab_5_gems", TabType.CurrenciesGold),
            Tab(Icon.Club, "club", "shop_tab_6_club", TabType.Grid));
        column.Add(MainTabGroup);
        (_deals, _empty) = (BuildDeals(), BuildEmpty());
        var root = new SceneObject("Shop") { this };
        root.AddBlurredBackground(night: .6f, isLive: false);
        foreach (var part in (SceneObject[])[column, _deals, offers, _empty, _shopPreloader, KeyHint.Build(Place.OnScreen(64, 1012, 210, 32), "I", PadButton.North, "lbl_info_btn"),
            KeyHint.ForTabs(group), new TopWidget().Build("lbl_menu_shop")])
            root.Add(part);
        return Motion.Screen(root);

        SceneObject Tab(Sprite icon, string shop, string title, TabType kind, SceneObject? mark = null)
        {
            ShopTabView content = new() { ShopNames = [new("dev", shop)], TabType = kind };
            TabViews.Add(content);
            offers.Add(kind == TabType.FeaturedDrops
                ? content.Build(144, static () => new FeaturedShopItemView().Build(Place.Size(775, 428)), columns: 2)
                : content.Build(kind == TabType.DailyDeals ? 232 : 144, static () => new ShopItemView().Build(Place.Size(511, 384)), columns: 3));
            Toggle toggle = new();
            var tile = TabTile.Build(toggle, group, icon, title, mark);
            UIShopTab tab = new() { Toggle = toggle, ShopTabView = content };
            tile.Add(tab);
            MainTabGroup.Tabs.Add(tab);
            return tile;
        }
    }

    /// <summary>Connects the tabs to the presenter. Called once, when the screen is built.</summary>
    public void Begin()
    {
        _shopTimer.Ticked += OnShopTimerTicked;
        _shopTimer.Finished += Presenter.OnRefreshTimerCompleted;
        foreach (var view in TabViews) view.Init(Presenter);
        MainTabGroup.Init(Presenter, parentTabGroupIsOn: true);
    }

    /// <param name="shop">The shop to show; null for the featured offers.</param>
    public void ResetToggles(string? shop = null)
    {
        (_shown, IsOpening) = (null, true);
        MainTabGroup.SetDefaultToggleValues(shop);
    }

    public void ActivatePreloader(bool isActive) => _shopPreloader.SetActive(isActive);

    public void PrepareRepaint()
    {
        foreach (var view in TabViews) view.PrepareRepaint();
        _empty.SetActive(false);
    }

    public override void Repaint(ShopScreenModel model)
    {
        ActivatePreloader(model.IsBusy);
        var stays = model.IsBusy && _shown is not null && model.CurrentTabView == _shown; // during a purchase, and until the next offers are loaded
        if (stays && _shown!.Object.ActiveSelf) return;
        _newDeals.SetActive(model.HasNewDeals);
        var hasDeals = model.TimeToNextShop > TimeSpan.Zero;
        _deals.SetActive(hasDeals);
        if (hasDeals) _shopTimer.Show(Services.GetTime() + model.TimeToNextShop);
        if (stays)
        {
            _shown!.Object.SetActive(true); // the player comes back from another tab
            ShowEmpty(model);
            return;
        }
        if (model.IsBusy || model.CurrentTabView is not { } current)
        {
            PrepareRepaint();
            return;
        }
        // Featured offers only come late in the campaign: until then the shop begins with the daily deals.
        if (IsOpening && !model.HasFailed && current.TabType == TabType.FeaturedDrops && HasNothing(model) && MainTabGroup.Tabs.Find(IsDeals) is { } deals)
        {
            PrepareRepaint();
            SelectNextFrame(deals).Forget();
            return;
        }
        IsOpening = false;
        foreach (var view in TabViews)
            if (view != current) view.PrepareRepaint();
        current.Repaint(model.Items);
        ShowEmpty(model);
        _shown = current;
    }

    protected override void Update()
    {
        if (Screens.CurrentScreen is not ShopScreen) return;
        KeepSelection();
        if ((Input.WentDown(Key.I) || Input.WentDown(PadButton.North)) && _shown is { Object.ActiveSelf: true, Focused.ItemModel: { } item })
            Presenter.OnInfoShopItemClicked(item);
    }

    /// <summary>
    /// If nothing has the focus, selects an offer that can be bought, or else the tab. Waits while a popup closes, which returns the focus to the
    /// control that had it before.
    /// </summary>
    private void KeepSelection()
    {
        var keys = UserInterface.Current;
        if (keys.Selected is not null || !Screens.IsInputEnabled || _shown is not { Object.ActiveSelf: true }) return;
        keys.Select(_shown.Focused is { BuyButton.IsInteractable: true } card ? card.BuyButton : MainTabGroup.Tabs.Find(static tab => tab.Toggle.IsOn)?.Toggle);
    }

    /// <summary>Selects a tab in the next frame: a repaint that is requested during a repaint would be lost.</summary>
    private async Task SelectNextFrame(UIShopTab tab)
    {
        await Frame.Next();
        var isStillFeatured = MainTabGroup.Tabs.Exists(static other => other is { Toggle.IsOn: true, ShopTabView.TabType: TabType.FeaturedDrops });
        if (!Screens.IsInStack<ShopScreen>() || !IsOpening || !isStillFeatured) return;
        IsOpening = false;
        tab.SetToggleValue(true);
    }

    private static bool IsDeals(UIShopTab tab) => tab.ShopTabView is { TabType: TabType.DailyDeals };

    private static bool HasNothing(ShopScreenModel model) => model.Items.All(static item => item.IsPurchaseLimitReached);

    private void ShowEmpty(ShopScreenModel model)
    {
        _empty.SetActive(HasNothing(model));
        var (title, text) = model switch
        {
            { HasFailed: true } => ("lbl_shop_silent", "lbl_shop_silent_desc"),
            { Items.Count: > 0 } => ("lbl_shop_sold_out", "lbl_shop_once"), // all of them are bought, and there may be no others
            _ => ("lbl_shop_empty", LocalizationKey.ModeUnlock),
        };
        _emptyTitle.Localize(title);
        _emptyText.Localize(text);
    }

    /// <summary>Updates the price of a refresh, which falls with the time that is left.</summary>
    private void OnShopTimerTicked()
    {
        var price = ShopService.RefreshPrice;
        RefreshButton.IsInteractable = !price.Equals(ItemAmount.None) && Services.User.Inventory!.ContainsItemAmount(price);
        if (price.Amount == _refreshPrice) return;
        _refreshPrice = price.Amount;
        _refreshShopPrice.Display(price);
    }

    private SceneObject BuildDeals() => new("deals", active: false)
    {
        Place.OnScreen(290, 144, 1566, 72, Align.TopLeft), new Panel(),
        new SceneObject("time")
        {
            Place.At(24, 0, 900, 72), new Row { Spacing = 16, Align = Align.MiddleLeft },
            new SceneObject("clock") { Place.Size(30, 30), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("title") { new Label { Role = Style.RowTitle, Color = Style.SecondText }, new Localized("lbl_shop_deals_in") },
            _shopTimer.Build(Place.Size(), Style.PanelFigure, Align.MiddleLeft),
        },
        new SceneObject("refresh")
        {
            Place.At(1186, 8, 360, 56), RefreshButton.AddClick(Presenter.OnRefreshDailyDealsShop),
            new SceneObject("words")
            {
                new Row { Spacing = 14, Align = Align.Center },
                new SceneObject("icon") { Place.Size(24, 24), new Image { Sprite = Icon.Repeat } },
                new SceneObject("title") { new Label { Role = Style.SmallAction }, new Localized("lbl_shop_refresh_btn") },
                _refreshShopPrice.Build(Place.Size(), Style.SmallAmount),
            },
        },
    };

    private SceneObject BuildEmpty() => new("empty", active: false)
    {
        Place.OnScreen(573, 268, 1000, 480, Align.Center),
        new SceneObject("picture") { Place.At(0, 0, 440, 330, Align.TopCenter), new UiGroup { Opacity = .6f }, new CroppedPicture { Address = "Icons/Offers/gems-3" } },
        new SceneObject("title") { Place.Across(352, 72), _emptyTitle, new Localized() },
        new SceneObject("text") { Place.Across(436, 44), _emptyText, new Localized() },
    };
}
