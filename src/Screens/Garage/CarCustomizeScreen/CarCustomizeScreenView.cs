using Balance.Assets;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed partial class CarCustomizeScreenView : ScreenView<CarCustomizeScreenModel, CarCustomizeScreenPresenter>
{
    private (CarCustomizePart, CarPart?, string, bool) _level;

    /// <summary>The tile that was last pressed on each level; selected again when the player comes back.</summary>
    private readonly Dictionary<(CarCustomizePart, CarPart?, string, bool), Control> _lastTiles = [];

    private readonly TopWidget _top = new();
    private readonly UICar _car = new();
    private readonly CarCustomizeFreeLookAxisValuesSetter _camera = new() { FreeLookObjectName = SceneLoader.WorkshopSceneName };
    private readonly CustomSmoke _smoke = new();
    private readonly Entrance _resetEntrance = new();

    /// <summary>The number and price of the changes, and the button to the basket.</summary>
    private readonly Entrance _goodsEntrance = new() { Delay = .04f }, _basketEntrance = new() { Delay = .08f };
    private readonly Label _goodsCount = new() { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink };
    private readonly GoodsWidgetView _goodsTotal = new();

    public CarCustomizeBodyKitsView BodyKits { get; } = new();
    public CarCustomizeRimsView Rims { get; } = new();
    public CarCustomizeStockPaintView StockPaint { get; } = new();

    /// <summary>Also used for underglow and smoke.</summary>
    public CarCustomizeCustomPaintView CustomPaint { get; } = new();
    public Button GoodsBasket { get; } = new() { Role = Style.Primary, Icon = Icon.Shop };
    public CarCustomizeTimerSkipElement Timer { get; } = new();
    public CarCustomizeShopView Shop { get; } = new();

    public Control MainControl => Shop.Panel.IsShown ? Shop.MainControl : FirstTile;

    /// <summary>The first usable tile of the open strip: that of the rims for a car without body kits.</summary>
    private Control FirstTile => CustomizeStrip.FindFirstTile(Object) ?? (Control)CustomPaint.GradientColor.Hue;

    protected override SceneObject Build() => Motion.Screen(new("Customise")
    {
        this, _camera, _smoke,
        ScreenVignette.Build(left: 0, right: 0, topHeight: 200, bottom: .85f, bottomHeight: 300),
        _car.BuildHead(Place.Left(144, 112)),
        CustomizeStrip.Low(_tabs.First(static () => new CustomizeTile().Build())), BodyKits.Build(), Rims.Build(), StockPaint.Build(), CustomPaint.Build(),
        new SceneObject("changes")
        {
            Place.Fill(),
            new SceneObject("reset", active: false) { Place.OnScreen(1430, 728, 416, 56, Align.BottomCenter), _resetEntrance, new Button { Icon = Icon.Undo }.AddClick(Presenter.OnReset), new Localized("lbl_reset_btn") },
            new SceneObject("total", active: false)
            {
                Place.Right(800, 72), _goodsEntrance, new Panel(), new SceneObject("count") { Place.At(28, 0, 150, 72), _goodsCount, new Localized() },
                _goodsTotal.Build(Place.At(178, 0, 230, 72)),
            },
            new SceneObject("to basket", active: false)
            {
                Place.MainButton, _basketEntrance, GoodsBasket.AddClick(Presenter.OnGoodsBasketButton), new Localized("lbl_custom_basket"),
            },
        },
        Timer.Build(Place.Right(856, 160)),
        Shop.Build(),
        _top.Build(LocalizationKey.Customization),
    });

    protected override void OnWake()
    {
        CustomPaint.Init(Presenter);
        Shop.Init(Presenter);
        Timer.Skip.Button.AddClick(Presenter.OnSkipTimer);
    }

    public override void Repaint(CarCustomizeScreenModel model)
    {
        if (model.CurrentCar is null || Services.User.GetUserCarByServerId(model.CarObjectId) is not { } car) return;
        var level = (model.CustomizePart, model.CurrentBodyKitGroup, model.CurrentRimBrand, model.ShopIsVisible);
        if (_level != level && UserInterface.Current.Selected is { } pressed && pressed.Object.GetAbove<CustomizeTile>() is not null) _lastTiles[_level] = pressed;
        _top.View!.SetTitle(TitleOf(model));
        _car.Set(car);
        _camera.Repaint(model);
        RepaintTabs(model);
        BodyKits.Repaint(model, Presenter);
        Rims.Repaint(model, Presenter);
        StockPaint.Repaint(model, Presenter);
        CustomPaint.Repaint(model, Presenter);
        _smoke.Show(model.CustomizePart == CarCustomizePart.Smoke ? model.SmokeColor : null);
        _resetEntrance.SetShown(model.HasDiff && !model.ShopIsVisible);
        Timer.Repaint(model);
        ShowGoods(model);
        Shop.Repaint(model, Presenter);

        if (_level != level && CarCustomizeScreen.Screen.IsActive) UserInterface.Current.Select(_lastTiles.GetValueOrDefault(level) is { IsUsable: true } way ? way : MainControl);
        _level = level;
        KeyFocus.Keep(CarCustomizeScreen.Screen, MainControl);
    }

    private void ShowGoods(CarCustomizeScreenModel model)
    {
        var count = model.ShopIsVisible ? 0 : model.GoodsCart.Count; // the basket takes their place
        if (count > 0) // it keeps its contents while it disappears
        {
            _goodsCount.Localize(count == 1 ? "lbl_custom_change_one" : "lbl_custom_changes", count);
            _goodsTotal.Object.SetActive(model.Total.Count > 0);
            _goodsTotal.Repaint(model.Total); // before it appears, so that it does not count from an earlier total
        }
        _goodsEntrance.SetShown(count > 0);
        _basketEntrance.SetShown(count > 0);
    }

    /// <summary>Returns the name of the open part, followed by the chosen group or brand.</summary>
    private static string TitleOf(CarCustomizeScreenModel model)
    {
        var tab = (Array.Find(Tabs, tab => tab.Part == model.CustomizePart)?.Name ?? LocalizationKey.Customization).Localize();
        var inner = model.CurrentBodyKitGroup?.GetCustomizationPartByBodyKit()?.GetNameId().Localize() ?? model.CurrentRimBrand;
        return inner.Length == 0 ? tab : $"<color=quiet>{tab}</color>  {inner}";
    }
}
