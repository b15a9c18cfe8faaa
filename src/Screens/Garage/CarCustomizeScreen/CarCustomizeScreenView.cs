using Balance.Assets;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed partial class CarCustomizeScreenView : ScreenView<CarCustomizeScreenModel>
{
    private CarCustomizeScreenPresenter _presenter = null!;
    private (CarCustomizePart, CarPart?, string, bool) _level;

    [Authored] public required TopWidget Top { get; init; }
    [Authored] public required UICar Car { get; init; }
    [Authored] public required CarCustomizeFreeLookAxisValuesSetter Camera { get; init; }
    [Authored] public required CarCustomizeBodyKitsView BodyKits { get; init; }
    [Authored] public required CarCustomizeRimsView Rims { get; init; }
    [Authored] public required CarCustomizeStockPaintView StockPaint { get; init; }

    /// <summary>Serves light and smoke as well.</summary>
    [Authored] public required CarCustomizeCustomPaintView CustomPaint { get; init; }
    [Authored] public required CustomSmoke Smoke { get; init; }
    [Authored] public required Button Reset { get; init; }
    [Authored] public required Entrance ResetComes { get; init; }

    /// <summary>How many changes, and what they cost.</summary>
    [Authored] public required Entrance GoodsCome { get; init; }
    [Authored] public required Entrance GoodsBasketComes { get; init; }
    [Authored] public required Label GoodsCount { get; init; }
    [Authored] public required GoodsWidgetView GoodsTotal { get; init; }
    [Authored] public required Button GoodsBasket { get; init; }
    [Authored] public required CarCustomizeTimerSkipElement Timer { get; init; }
    [Authored] public required CarCustomizeShopView Shop { get; init; }

    public Control MainControl => Shop.Panel.IsShown ? Shop.MainControl : FirstTile;

    /// <summary>Of the strip that is open. A car without body kits begins with its rims.</summary>
    private Control FirstTile => new Control[]
    {
        Tab.Button, BodyKits.GroupItem.Button, BodyKits.Item.Button, Rims.GroupItem.Button, Rims.Item.Button, StockPaint.Item.Button, CustomPaint.MaterialItem.Button,
    }.Where(static tile => tile.Object.ActiveInHierarchy).SelectMany(static tile => tile.Object.Parent!.GetAllBelow<Button>())
        .Where(static tile => tile.IsInteractable && tile.Object.ActiveInHierarchy).Append<Control>(CustomPaint.GradientColor.Hue).First();

    public void Init(CarCustomizeScreenPresenter presenter)
    {
        _presenter = presenter;
        CustomPaint.Init(presenter);
        Shop.Init(presenter);
        Reset.AddClick(presenter.OnReset);
        GoodsBasket.AddClick(presenter.OnGoodsBasketButton);
        Timer.Skip.Button.AddClick(presenter.OnSkipTimer);
    }

    public override void Repaint(CarCustomizeScreenModel model)
    {
        if (model.CurrentCar is null || Services.Player.GetUserCarByServerId(model.CarObjectId) is not { } car) return;
        _presenter = CarCustomizeScreen.GetPresenter();
        Top.View!.SetTitle(TitleOf(model));
        Car.Set(car);
        Camera.Repaint(model);
        RepaintTabs(model);
        BodyKits.Repaint(model, _presenter);
        Rims.Repaint(model, _presenter);
        StockPaint.Repaint(model, _presenter);
        CustomPaint.Repaint(model, _presenter);
        Smoke.Show(model.CustomizePart == CarCustomizePart.Smoke ? model.SmokeColor : null);
        ResetComes.SetShown(model.HasDiff && !model.ShopIsVisible);
        Timer.Repaint(model);
        ShowGoods(model);
        Shop.Repaint(model, _presenter);

        var level = (model.CustomizePart, model.CurrentBodyKitGroup, model.CurrentRimBrand, model.ShopIsVisible);
        if (_level != level && CarCustomizeScreen.Screen.IsActive) GameLoop.Current.Part<Interface>().Select(MainControl);
        _level = level;
        KeyFocus.Keep(CarCustomizeScreen.Screen, MainControl);
    }

    private void ShowGoods(CarCustomizeScreenModel model)
    {
        var count = model.ShopIsVisible ? 0 : model.GoodsCart.Count; // the basket stands there
        GoodsCome.SetShown(count > 0);
        GoodsBasketComes.SetShown(count > 0);
        if (count == 0) return; // what goes stays as it was
        GoodsCount.Localize(count == 1 ? "lbl_custom_change_one" : "lbl_custom_changes", count);
        GoodsTotal.Object.SetActive(model.Total.Count > 0);
        GoodsTotal.Repaint(model.Total);
    }

    /// <summary>One level deeper its parent stands before it.</summary>
    private static string TitleOf(CarCustomizeScreenModel model)
    {
        var tab = NameOf(model.CustomizePart).Localize();
        var inner = model.CurrentBodyKitGroup?.GetCustomizationPartByBodyKit()?.GetNameId().Localize() ?? model.CurrentRimBrand;
        return inner.Length == 0 ? tab : $"<color=quiet>{tab}</color>  {inner}";
    }
}
