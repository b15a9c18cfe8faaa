using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The basket, over the right column so that the car stays visible. Clicking outside closes it.</summary>
public sealed class CarCustomizeShopView : UiComponent
{
    private readonly RowRemovalAnimation _exit = new();
    private readonly Localized _title = new();
    private readonly Button _closeOverlay = new() { Role = Style.Bare, IsSkippedByKeys = true };
    private readonly Button _close = new() { Role = Style.Tool, Icon = Icon.Cross };
    private readonly Button _deleteAll = new() { Icon = Icon.Trash, RestsAtFirst = true };
    private readonly UIPool<ShopCustomizeItem> _poolItems = new();
    private bool _isLeaving;

    public Entrance Panel { get; } = new();
    public Label InstallTime { get; } = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };
    public GoodsWidgetView Total { get; } = new();
    public Button Buy { get; } = new() { Role = Style.Primary, RestsAtFirst = true };
    public SceneObject Waiting { get; } = new("waiting", active: false) { new LoadingIndicator() };

    /// <summary>The button to focus. While the player is leaving it is the exit, so that a hasty press spends nothing.</summary>
    public Control MainControl => _isLeaving ? _deleteAll : Buy.IsInteractable ? Buy : _close;

    public SceneObject Build()
    {
        var lines = ScrollList.Build("lines", Place.At(28, 108, 380, 420), new Mask(), new Column(), _poolItems.First(static () => new ShopCustomizeItem().Build(Place.Size(380, 76))));
        _poolItems.Place.Add(_exit);
        return new("basket")
        {
            Place.Fill(), this,
            new SceneObject("shade", active: false) { Place.Fill(), _closeOverlay },
            new SceneObject("panel", active: false)
            {
                Place.Right(144, 872), Panel, new Panel(),
                new SceneObject("title") { Place.At(28, 24, 290, 64), new Label { Role = Style.Figure, Fit = TextFit.Shrink }, _title },
                new SceneObject("close") { Place.At(352, 20, 64, 64), _close },
                lines,
                new SceneObject("line") { Place.At(28, 548, 380, 1.5f), new Image { Color = Style.Track } },
                new SceneObject("clock") { Place.At(28, 572, 28, 28), new Image { Sprite = Icon.Clock, Color = Style.SecondText } },
                Caption("ready", 68, 564, "lbl_ready_in"), new SceneObject("time") { Place.At(228, 564, 180, 44), InstallTime },
                Caption("sum", 28, 608, "lbl_total"), Total.Build(Place.At(148, 608, 260, 44)),
                new SceneObject("remove all") { Place.At(38, 668, 360, 56), _deleteAll, new Localized("lbl_custom_remove_all") },
                new SceneObject("buy") { Place.At(38, 744, 360, 100), Buy, new Localized("lbl_buy_btn"), Waiting },
            },
        };

        static SceneObject Caption(string name, float x, float y, string key) =>
            new(name) { Place.At(x, y, 160, 44), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized(key) };
    }

    public void Init(CarCustomizeScreenPresenter presenter)
    {
        _closeOverlay.AddClick(presenter.OnCloseShop);
        _close.AddClick(presenter.OnCloseShop);
        _deleteAll.AddClick(presenter.OnDeleteAllShop);
        Buy.AddClick(presenter.OnBuyShop);
    }

    public void Repaint(CarCustomizeScreenModel model, CarCustomizeScreenPresenter presenter)
    {
        _closeOverlay.Object.SetActive(model.ShopIsVisible);
        var canPay = !model.ShopIsVisible || Total.Repaint(model.Total);
        Panel.SetShown(model.ShopIsVisible);
        if (!model.ShopIsVisible) return; // it keeps its contents while it disappears
        var isFree = !model.IsSending && !model.IsUiLocked;
        if (!_exit.DelaysRepaint(_poolItems, model.GoodsCart.Select(item => item.CustomizationPart), RepaintLater)) ShowLines(model, presenter, isFree);
        _isLeaving = model.IsLeaving;
        _title.Set(_isLeaving ? "lbl_custom_leave" : "lbl_custom_basket");
        _deleteAll.Icon = _isLeaving ? Icon.Back : Icon.Trash;
        _deleteAll.Localize(_isLeaving ? "lbl_exit_btn" : "lbl_custom_remove_all");
        Total.Object.SetActive(model.GoodsCart.Count > 0);
        InstallTime.Text = JobTime.Format(model.InstallTime);
        Buy.IsInteractable = isFree && canPay && model.GoodsCart.Count > 0;
        Buy.Localize(model.IsSending ? "" : "lbl_buy_btn");
        Waiting.SetActive(model.IsSending);
        _close.IsInteractable = _closeOverlay.IsInteractable = _deleteAll.IsInteractable = !model.IsSending; // also while the car is being styled: they lead out

        void RepaintLater()
        {
            Repaint(model, presenter);
            // The removed line had the focus, and the player may go on with the one above it: the next press must not buy the others.
            KeyFocus.Keep(CarCustomizeScreen.Screen, model.GoodsCart.Count > 0 ? _poolItems[model.GoodsCart.Count - 1].Button : MainControl);
        }
    }

    private void ShowLines(CarCustomizeScreenModel model, CarCustomizeScreenPresenter presenter, bool isFree)
    {
        _poolItems.Rebuild(model.GoodsCart, (line, item, _) =>
        {
            line.SetAction(presenter.OnDeleteGoods);
            line.Repaint(item.CustomizationPart, item.NameId, GetPrice(model, item));
            line.Button.IsInteractable = isFree;
        });
    }

    private static SerializationData.Items.ItemAmount GetPrice(CarCustomizeScreenModel model, CartItem item) =>
        item.CustomizationVariant is null ? CarCustomizeScreenModel.Free : model.GetPartPrice(item.CustomizationPart, item.CustomizationVariant);
}
