using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CarDealerScreenTemplate
{
    [Address("Screens/CarDealerScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        CarDescriptionView shortCard = new(), description = new();
        CarStrip strip = new();
        UIPrice price = new();
        Button buy = new() { Role = Style.Primary }, info = new() { Icon = Icon.Info };
        DealerCamera camera = new() { FreeLookObjectName = SceneLoader.DealerSceneName };
        Label opensAfter = new() { Role = Style.Detail, Color = Style.SecondText, Wraps = true, Align = Align.BottomCenter };
        SceneObject loading = new("waiting", active: false) { Place.Middle(120, 48), new Waiting() };
        var card = shortCard.Build(Place.OnScreen(64, 144, 436, 412), CarCardSize.Short);
        card.Add(new SceneObject("info") { Place.At(38, 326, 360, 56), info, new Localized("lbl_dealer_details") });
        var all = description.Build(Place.OnScreen(64, 144, 436, 416), CarCardSize.Figures);
        all.Name = "details";
        SceneObject empty = new("empty", active: false)
        {
            Place.OnScreen(460, 400, 1000, 200),
            new SceneObject("title") { Place.Across(0, 100), new Label { Role = Style.Headline, Align = Align.Center }, new Localized("lbl_dealer_empty") },
            new SceneObject("text") { Place.Across(110, 50), new Label { Role = Style.PopupBody, Align = Align.Center, Color = Style.SecondText }, new Localized("lbl_dealer_empty_desc") },
        };
        var list = strip.Build(Place.Fill());
        list.Add(new UiGroup());
        var listComes = Motion.State(CarDealerScreenView.HideInfoAnimState, Motion.Slide(list.Name, new(0, -48)));
        Planimator movement = new() { States = { listComes, listComes.Reversed(CarDealerScreenView.ShowInfoAnimState, .2f) } };
        return Motion.Screen(new("Dealer")
        {
            new CarDealerScreen { Options = { AdditiveScene = SceneLoader.DealerSceneName } }, camera,
            new CarDealerScreenView
            {
                TopWidget = top, ShortCard = shortCard, DescriptionInfoPanel = description, Info = info, Strip = strip, Movement = movement, Price = price, Buy = buy, OpensAfter = opensAfter,
                LoadingIndicator = loading, Camera = camera, Empty = empty,
            },
            NightVeils.Build(), card, all, empty,
            new SceneObject("cars") { Place.OnScreen(64, 848, 1340, 168), movement, list },
            new SceneObject("opens after", active: false) { Place.OnScreen(1433, 724, 410, 72), opensAfter, new Localized() },
            price.Build(Place.OnScreen(1433, 808, 410, 64), Style.Figure, Align.Center),
            new SceneObject("buy") { Place.OnScreen(1433, 888, 410, 128), buy, loading },
            top.Build("lbl_dealer_title"),
        });
    }
}
