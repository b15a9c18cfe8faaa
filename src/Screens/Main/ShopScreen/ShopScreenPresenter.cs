using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using Server.Data.Orvane;
using Vantra;

namespace QVX.UI;

/// <summary>
/// Loads shops and buys in them, one task after the other in the order of the presses. A task keeps the shop that was open when
/// the player pressed, even if another tab is open when it runs.
/// </summary>
public sealed class ShopScreenPresenter : Presenter<ShopScreenModel>, IShopOfferHandler
{
    private const string SeenDeals = "SeenDeals";

    /// <summary>Stands for new daily deals among the offers that are being bought.</summary>
    private const string Refresh = "refresh";

    /// <summary>How many seconds the page stays as it is before it shows that it is busy.</summary>
    private const double ShortWait = .15;

    private readonly Queue<Func<Task>> _modelUpdateTasks = [];
    private readonly Dictionary<string, OrvaneShopState> _shopStatesCache = [];

    /// <summary>Ids of the offers that are being bought. They stay visible, but cannot be bought again until the page shows the result.</summary>
    private readonly HashSet<string?> _pending = [];

    private ShopScreen? _screen;
    private Shop? _current, _shown;
    private DateTime _dealsEnd;
    private double _busySince;
    private (int, CampaignRace) _standing;

    /// <summary>The offer whose contents are loading.</summary>
    private ShopItemModel? _described;

    private readonly record struct Shop(string Name, TabType Kind, ShopTabView View);

    private static ShopService Service => Services.ShopService;
    private static DailyDealsBalance? Deals => Services.User.GameContext?.GameBalance.DailyDeals;

    public void Setup(ShopScreen screen) => _screen = screen;

    /// <summary>Shows the open shop again, and reloads it if it did not answer or its deals have expired.</summary>
    public void OnOpened()
    {
        if (!Model.IsBusy) QueueShopStateRetrieve();
    }

    public override Task UpdateModel()
    {
        _shown = _current;
        var state = _current is { } shop ? _shopStatesCache.GetValueOrDefault(shop.Name) : null;
        Model.CurrentTabView = _current?.View;
        Model.TimeToNextShop = _current is { Kind: TabType.DailyDeals } && state is not null && Deals is not null ? GetRemainingDealTime() : TimeSpan.Zero;
        Model.Items = [.. (state?.CurrentTab?.Items ?? []).Select(ShopItemModel.FromItem).OrderBy(static item => item.CustomData?.SortingOrder ?? 0)];
        Model.HasFailed = state is null;
        if (_current is { Kind: TabType.DailyDeals } && state is not null && Deals is { } shown) AppData.Preferences.Set(SeenDeals, GetPeriodName(shown));
        Model.HasNewDeals = _current is not { Kind: TabType.DailyDeals } && Deals is { } daily && AppData.Preferences.GetText(SeenDeals) != GetPeriodName(daily);
        return Task.CompletedTask;
    }

    /// <summary>Runs a task after those that were queued before. Failures are logged, and the next task follows.</summary>
    public void QueueModelUpdateTask(Func<Task> task)
    {
        _modelUpdateTasks.Enqueue(task);
        if (!Model.IsBusy) ProcessQueue().Forget();
    }

    public void QueueShopStateRetrieve()
    {
        if (_current is { } shop) QueueModelUpdateTask(() => RetrieveShopState(shop));
    }

    public void ShopTabClicked(UIShopTab tab)
    {
        if (tab.ShopTabView is not { } view) return;
        _current = new(view.ShopName, view.TabType, view);
        view.ScrollToStart();
        if (Model.IsBusy) ShowIfSlow(_busySince).Forget(); // otherwise, the offers of the previous tab would stay until a purchase is answered
        QueueShopStateRetrieve();
    }

    public void OnRefreshDailyDealsShop()
    {
        // After midnight, the price on the button is that of the day before until the next deals are loaded.
        if (_current is not { } shop || Services.GetTime() >= _dealsEnd || !_pending.Add(Refresh)) return;
        var price = ShopService.RefreshPrice.Amount;
        QueueModelUpdateTask(() => TryRefreshShop(shop, price));
    }

    public void OnRefreshTimerCompleted() => QueueShopStateRetrieve();

    public void OnShopItemClicked(ShopItemModel model)
    {
        // Right after a press on another tab, the offers of the previous one are still shown.
        if (_shown is not { } shop || _pending.Contains(model.Id) || model.IsSoldOut || model.IsPurchaseLimitReached || model.IsPurchased && shop.Kind == TabType.DailyDeals) return;
        if (model.ItemType == ShopItemType.Container) ShopRandomBoxConfirmPopup.Show(model, Buy); // wherever it is sold
        else if (shop.Kind == TabType.FeaturedDrops) ShopFeaturedConfirmPopup.Show(model, Buy);
        else ShopConfirmPopup.Show(model, Buy);

        Task<IssuedInventory?> Buy(ShopItemModel item) => OnBuyItem(item, shop);
    }

    public void OnInfoShopItemClicked(ShopItemModel model) => ShowContents(model).Forget();

    /// <returns>What was granted once the purchase has ended, or null.</returns>
    private Task<IssuedInventory?> OnBuyItem(ShopItemModel item, Shop shop)
    {
        TaskCompletionSource<IssuedInventory?> purchase = new();
        _pending.Add(item.Id);
        QueueModelUpdateTask(async () =>
        {
            var hasFailed = false;
            try { purchase.SetResult(await Service.TryBuyItem(item, shop.Name, bought => UpdateShopCacheAfterPurchase(bought, shop), () => hasFailed = true)); }
            finally { purchase.TrySetResult(null); }
            if (hasFailed) await UpdateShop(shop); // it may offer something else by now
        });
        return purchase.Task;
    }

    private async Task ProcessQueue()
    {
        Model.IsBusy = true;
        ShowIfSlow(_busySince = GameTime.UnscaledNow).Forget();
        try
        {
            while (_modelUpdateTasks.TryDequeue(out var task))
            {
                try { await task(); }
                catch (Exception e) { Log.Error(e); }
            }
        }
        finally
        {
            Model.IsBusy = false;
            _pending.Clear();
            Show();
        }
    }

    /// <summary>Shows that the page is busy if it still is after a moment. Most calls are answered within a few frames, and the page would flicker.</summary>
    private async Task ShowIfSlow(double since)
    {
        await Wait.RealSeconds(ShortWait);
        if (Model.IsBusy && _busySince == since) Show();
    }

    private void Show()
    {
        if (_screen.Exists()) _screen.StartRepaintAsync();
    }

    private async Task RetrieveShopState(Shop shop)
    {
        if (Services.User.GameContext is not null && _standing != ShopService.PlayerProgress)
        {
            _standing = ShopService.PlayerProgress;
            _shopStatesCache.Clear();
        }
        if (shop.Kind == TabType.DailyDeals && Services.GetTime() >= _dealsEnd) _shopStatesCache.Remove(shop.Name);
        if (!_shopStatesCache.ContainsKey(shop.Name)) await UpdateShop(shop);
    }

    private async Task TryRefreshShop(Shop shop, decimal price)
    {
        var asked = Services.GetTime();
        if (await Service.RefreshDailyDealsShop(shop.Name, price) is { IsValid: true } state) CacheState(shop, state, asked);
        else await UpdateShop(shop); // the refresh may have succeeded all the same
        await Services.User.ReloadUser(); // the server has taken the price
    }

    private async Task UpdateShop(Shop shop)
    {
        if (Services.User.GameContext is null) return; // no player is loaded
        var asked = Services.GetTime();
        if (await RetrieveShop(shop) is { IsValid: true } state) CacheState(shop, state, asked);
        else InfoPopup.Open("Shop loading error");
    }

    private static Task<OrvaneShopState?> RetrieveShop(Shop shop) => shop.Kind == TabType.DailyDeals ? Service.GetDailyDealsShop(shop.Name) : Service.GetRegularShop(shop.Name);

    /// <param name="asked">When the state was requested: if it arrives after midnight, its deals may have expired.</param>
    private void CacheState(Shop shop, OrvaneShopState state, DateTime asked)
    {
        _shopStatesCache[shop.Name] = state;
        if (shop.Kind != TabType.DailyDeals || Deals is not { } deals) return;
        _dealsEnd = asked + ShopsHelper.GetTimeToNextShop(deals, asked);
        // The second click of a double click, or one just after midnight, must not pay for yet other deals.
        if (_screen.Exists()) _screen.View!.RefreshButton.IgnorePressesBriefly();
    }

    private void UpdateShopCacheAfterPurchase(ShopItemModel model, Shop shop)
    {
        if (_shopStatesCache.GetValueOrDefault(shop.Name)?.CurrentTab?.Items?.FirstOrDefault(item => item.Id == model.Id) is { } bought) bought.ActualEligibleQuantity--;
    }

    /// <summary>Returns how long the shown deals are still valid. Never zero, because the end of the countdown loads the next deals.</summary>
    private TimeSpan GetRemainingDealTime() => _dealsEnd - Services.GetTime() is var left && left > TimeSpan.Zero ? left : TimeSpan.FromMilliseconds(1);

    /// <summary>Shows the contents of an offer. If the player presses on another one before they are loaded, shows only those of the last.</summary>
    private async Task ShowContents(ShopItemModel model)
    {
        if (_described?.Id == model.Id) return;
        _described = model;
        Log.Debug($"Get shop item info: {model}");
        _screen!.ActivatePreloader(true);
        try
        {
            var bundle = await Service.GetShopBundleById(model.Id!);
            var tables = bundle is { IsValid: true, DropTables: { Count: > 0 } boxes } ? await Service.GetShopDropTables(boxes) : [];
            if (_described != model || Screens.CurrentScreen != _screen) return; // the player has left the shop, or opened another popup
            if (!bundle.IsValid) InfoPopup.Open("Shop loading error");
            else if (tables is not []) ShopItemInfoPopup.Open(tables).Forget();
            else ShopItemInfoPopup.Open(bundle, model.ContentDescription).Forget();
        }
        catch (Exception e)
        {
            Log.Error(e);
            InfoPopup.Open("Shop loading error");
        }
        finally
        {
            if (_described == model)
            {
                _described = null;
                if (_screen.Exists()) _screen.ActivatePreloader(Model.IsBusy);
            }
        }
    }

    /// <summary>Returns the name of a period of deals, which is the hour of its end. Rounded, because the end varies by some milliseconds.</summary>
    private static string GetPeriodName(DailyDealsBalance deals)
    {
        var now = Services.GetTime();
        return $"{(now + ShopsHelper.GetTimeToNextShop(deals, now)).AddMinutes(30):yyyy-MM-dd HH}";
    }
}
