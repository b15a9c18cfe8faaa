using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class CarCustomizeScreenTemplate
{
    [Address("Screens/CarCustomizeScreen")]
    private static SceneObject Build()
    {
        TopWidget top = new();
        UICar car = new();
        CarCustomizeBodyKitsView kits = new();
        CarCustomizeRimsView rims = new();
        CarCustomizeStockPaintView stock = new();
        CarCustomizeCustomPaintView paint = new();
        CustomSmoke smoke = new();
        GoodsWidgetView total = new();
        CarCustomizeTimerSkipElement timer = new();
        CarCustomizeShopView shop = new();
        CustomizeTile tab = new();
        Label count = new() { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink };
        Button reset = new() { Icon = Icon.Undo }, basket = new() { Role = Style.Primary, Icon = Icon.Shop };
        CarCustomizeFreeLookAxisValuesSetter camera = new() { FreeLookObjectName = SceneLoader.WorkshopSceneName };
        Entrance resetComes = new(), goodsCome = new() { Delay = .04f }, basketComes = new() { Delay = .08f };
        return Motion.Screen(new("Customise")
        {
            new CarCustomizeScreen(), camera, smoke,
            new CarCustomizeScreenView
            {
                Top = top, Car = car, Camera = camera, Smoke = smoke, BodyKits = kits, Rims = rims, StockPaint = stock, CustomPaint = paint, Reset = reset, ResetComes = resetComes, GoodsCome = goodsCome, GoodsBasketComes = basketComes, GoodsCount = count, GoodsTotal = total, GoodsBasket = basket,
                Timer = timer, Shop = shop, Tab = tab,
            },
            NightVeils.Build(left: 0, right: 0, topHeight: 200, bottom: .85f, bottomHeight: 300),
            car.BuildHead(Place.OnScreen(64, 144, 436, 112)),
            CustomizeStrip.Low(tab.Build()), kits.Build(), rims.Build(), stock.Build(), paint.Build(),
            new SceneObject("changes")
            {
                Place.Fill(),
                new SceneObject("reset", active: false) { Place.OnScreen(1430, 728, 416, 56), resetComes, reset, new Localized("lbl_reset_btn") },
                new SceneObject("total", active: false)
                {
                    Place.OnScreen(1420, 800, 436, 72), goodsCome, new Panel(), new SceneObject("count") { Place.At(28, 0, 150, 72), count, new Localized() }, total.Build(Place.At(178, 0, 230, 72)),
                },
                new SceneObject("to basket", active: false) { Place.OnScreen(1433, 888, 410, 128), basketComes, basket, new Localized("lbl_custom_basket") },
            },
            timer.Build(Place.OnScreen(1420, 856, 436, 160)),
            shop.Build(),
            top.Build(LocalizationKey.Customization),
        });
    }
}
