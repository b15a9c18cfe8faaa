using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ShopScreenView : ScreenView<ShopScreenModel>
{
    private ShopScreenPresenter _presenter = null!;
    private ShopTabView? _shown;
    private decimal _refreshPrice = -1;
    private bool _isOpening;

    [Authored] public required UIShopTabGroup MainTabGroup { get; init; }
    [Authored] public List<ShopTabView> TabViews { get; } = [];
    [Authored] public required SceneObject Deals { get; init; }
    [Authored] public required SceneObject NewDeals { get; init; }
    [Authored] public required Countdown ShopTimer { get; init; }
    [Authored] public required Button RefreshShopButton { get; init; }
    [Authored] public required UIPrice RefreshShopPrice { get; init; }
    [Authored] public required SceneObject ShopPreloader { get; init; }

    /// <summary>Nothing is for sale, or nobody answers.</summary>
    [Authored] public required SceneObject Empty { get; init; }
    [Authored] public required Label EmptyTitle { get; init; }
    [Authored] public required Label EmptyText { get; init; }

    public void Init(ShopScreenPresenter presenter)
    {
        _presenter = presenter;
        RefreshShopButton.AddClick(presenter.OnRefreshDailyDealsShop);
        ShopTimer.Ticked += OnShopTimerTicked;
        ShopTimer.Finished += presenter.OnRefreshTimerCompleted;
        foreach (var view in TabViews) view.Init(presenter);
        MainTabGroup.Init(presenter, parentTabGroupIsOn: true);
    }

    public void ResetToggles()
    {
        (_shown, _isOpening) = (null, true);
        MainTabGroup.SetDefaultToggleValues();
    }

    public void ActivatePreloader(bool isActive) => ShopPreloader.SetActive(isActive);

    public void PrepareRepaint()
    {
        foreach (var view in TabViews) view.PrepareRepaint();
        Empty.SetActive(false);
    }

    public override void Repaint(ShopScreenModel model)
    {
        ActivatePreloader(model.IsBusy);
        NewDeals.SetActive(model.HasNewDeals);
        var hasDeals = model.TimeToNextShop > TimeSpan.Zero;
        Deals.SetActive(hasDeals);
        if (hasDeals) ShopTimer.Show(Services.GetTime() + model.TimeToNextShop);
        if (model.IsBusy || model.CurrentTabView is not { } current)
        {
            PrepareRepaint();
            return;
        }
        var isFirst = _isOpening;
        _isOpening = false;
        // The offers of the evening come late in the campaign: until then the shop begins with the deals of the day.
        if (isFirst && !model.HasFailed && current.TabType == TabType.FeaturedDrops && HasNothing(model) && MainTabGroup.Tabs.Find(IsDeals) is { } deals)
        {
            PrepareRepaint();
            BeginWith(deals).Forget();
            return;
        }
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
            _presenter.OnInfoShopItemClicked(item);
    }

    /// <summary>At the opening, and when a popup has gone, the keys begin where something can be had, or else at the tabs.</summary>
    private void KeepSelection()
    {
        var keys = GameLoop.Current.Part<Interface>();
        if (keys.Selected is not null || _shown is not { Object.ActiveSelf: true }) return;
        keys.Select(_shown.Focused is { BuyButton.IsInteractable: true } card ? card.BuyButton : MainTabGroup.Tabs.Find(static tab => tab.Toggle.IsOn)?.Toggle);
    }

    /// <summary>A frame later: what a tab asks for while the screen is painted would not be painted.</summary>
    private async Task BeginWith(UIShopTab tab)
    {
        await Frame.Next();
        if (Object.ActiveInHierarchy && !_isOpening) tab.SetToggleValue(true);
    }

    private static bool IsDeals(UIShopTab tab) => tab.ShopTabView is { TabType: TabType.DailyDeals };

    private static bool HasNothing(ShopScreenModel model) => model.Items.All(static item => item.IsPurchaseLimitReached);

    private void ShowEmpty(ShopScreenModel model)
    {
        Empty.SetActive(HasNothing(model));
        EmptyTitle.Localize(model.HasFailed ? "lbl_shop_silent" : "lbl_shop_empty");
        EmptyText.Localize(model.HasFailed ? "lbl_shop_silent_desc" : "lbl_shop_empty_desc");
    }

    /// <summary>The price falls with the time that is left.</summary>
    private void OnShopTimerTicked()
    {
        var price = Services.Player.Context?.GameBalance.DailyDeals is { } deals ? ShopsHelper.GetDailyDealsRefreshCost(deals, Services.GetTime()) : ItemAmount.None;
        RefreshShopButton.IsInteractable = !price.Equals(ItemAmount.None) && Services.Player.Inventory!.ContainsItemAmount(price);
        if (price.Amount == _refreshPrice) return;
        _refreshPrice = price.Amount;
        RefreshShopPrice.Display(price);
    }
}
