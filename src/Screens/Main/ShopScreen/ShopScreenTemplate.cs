using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class ShopScreenTemplate
{
    [Address("Screens/ShopScreen")]
    private static SceneObject Build()
    {
        ToggleGroup group = new() { Rule = ToggleRule.NoneByCode };
        UIShopTabGroup tabs = new();
        SceneObject news = new("news", active: false) { Place.At(22, 18, 20, 20, Align.TopRight), new NewsDot() };
        Countdown timer = new();
        UIPrice price = new();
        Button refresh = new();
        Label emptyTitle = new() { Role = new(56, 850, 75), Align = Align.Center }, emptyText = new() { Role = Style.PopupBody, Color = Style.SecondText, Align = Align.Center };
        var deals = BuildDeals(timer, refresh, price);
        var waiting = new SceneObject("waiting", active: false) { Place.OnScreen(1013, 540, 120, 48, Align.Center), new Waiting() };
        var empty = new SceneObject("empty", active: false)
        {
            Place.OnScreen(573, 268, 1000, 480, Align.Center),
            new SceneObject("picture") { Place.At(0, 0, 440, 330, Align.TopCenter), new UiGroup { Opacity = .6f }, new Photograph { Address = "Icons/Offers/gems-3" } },
            new SceneObject("title") { Place.Across(352, 72), emptyTitle, new Localized() },
            new SceneObject("text") { Place.Across(436, 44), emptyText, new Localized() },
        };
        ShopScreenView view = new()
        {
            MainTabGroup = tabs, Deals = deals, NewDeals = news, ShopTimer = timer, RefreshShopButton = refresh, RefreshShopPrice = price,
            ShopPreloader = waiting, Empty = empty, EmptyTitle = emptyTitle, EmptyText = emptyText,
        };
        var offers = new SceneObject("offers") { Place.OnScreen(0, 0, 1920, 1080, Align.TopLeft) };
        var column = TabTile.Column(group,
            Tab(Icon.Gift, "featured", "shop_tab_1_featured", TabType.FeaturedDrops),
            Tab(Icon.Clock, "tab_2_daily", "shop_tab_2_daily", TabType.DailyDeals, news),
            Tab(Icon.Box, "boxes", "shop_tab_3_boxes", TabType.RandomBoxes),
            Tab(Icon.Ticket, "tickets", "shop_tab_4_tickets", TabType.Grid),
            Tab(Icon.CoinHard, "gems", "shop_tab_5_gems", TabType.CurrenciesGold),
            Tab(Icon.Club, "club", "shop_tab_6_club", TabType.Grid));
        column.Add(tabs);
        var root = new SceneObject("Shop") { new ShopScreen(), view };
        root.AddBlurredGround(night: .6f, isLive: false);
        foreach (var part in (SceneObject[])[column, deals, offers, empty, waiting, KeyHint.Build(Place.OnScreen(64, 1012, 210, 32), "I", PadButton.North, "lbl_info_btn"), new TopWidget().Build("lbl_menu_shop")]) root.Add(part);
        return Motion.Screen(root);

        SceneObject Tab(Sprite icon, string shop, string title, TabType kind, SceneObject? mark = null)
        {
            ShopTabView content = new() { ShopNames = [new("dev", shop)], TabType = kind };
            view.TabViews.Add(content);
            offers.Add(kind == TabType.FeaturedDrops ? BuildFeatured(content) : BuildCards(content, kind == TabType.DailyDeals ? 232 : 144));
            Toggle toggle = new();
            var tile = TabTile.Build(toggle, group, icon, title, mark);
            UIShopTab tab = new() { Toggle = toggle, ShopTabView = content };
            tile.Add(tab);
            tabs.Tabs.Add(tab);
            return tile;
        }
    }

    private static SceneObject BuildFeatured(ShopTabView view)
    {
        FeaturedShopItemView card = new();
        return view.Build(144, card, card.Build(Place.Size(775, 428)), columns: 2);
    }

    private static SceneObject BuildCards(ShopTabView view, float y)
    {
        ShopItemView card = new();
        return view.Build(y, card, card.Build(Place.Size(511, 384)), columns: 3);
    }

    private static SceneObject BuildDeals(Countdown timer, Button refresh, UIPrice price) => new("deals", active: false)
    {
        Place.OnScreen(290, 144, 1566, 72, Align.TopLeft), new Panel(),
        new SceneObject("time")
        {
            Place.At(24, 0, 900, 72), new Row { Spacing = 16, Align = Align.MiddleLeft },
            new SceneObject("clock") { Place.Size(30, 30), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("title") { new Label { Role = Style.RowTitle, Color = Style.SecondText }, new Localized("lbl_shop_deals_in") },
            timer.Build(Place.Size(), Style.PanelFigure, Align.MiddleLeft),
        },
        new SceneObject("refresh")
        {
            Place.At(1186, 8, 360, 56), refresh,
            new SceneObject("words")
            {
                new Row { Spacing = 14, Align = Align.Center },
                new SceneObject("icon") { Place.Size(24, 24), new Image { Sprite = Icon.Repeat } },
                new SceneObject("title") { new Label { Role = Style.SmallAction }, new Localized("lbl_shop_refresh_btn") },
                price.Build(Place.Size(), Style.SmallAmount),
            },
        },
    };
}
