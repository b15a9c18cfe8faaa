using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>
/// Asks for shops and buys in them, one after the other in the order of the presses. What was pressed stays with the shop that
/// was open then, whatever tab is open when its turn comes.
/// </summary>
public sealed class ShopScreenPresenter : Presenter<ShopScreenModel>, IShopOffers
{
    private const string SeenDeals = "SeenDeals";

    private readonly Queue<Func<Task>> _modelUpdateTasks = [];
    private readonly Dictionary<string, OrvaneShopState> _shopStatesCache = [];
    private ShopScreen? _screen;
    private Shop? _current, _shown;
    private DateTime _dealsEnd;
    private (int, CampaignRace) _standing;
    private bool _isInfoLoading;

    private readonly record struct Shop(string Name, TabType Kind, ShopTabView View);

    private static ShopService Service => Services.ShopService;
    private static DailyDealsBalance? Deals => Services.User.GameContext?.GameBalance.DailyDeals;

    public void Setup(ShopScreen screen) => _screen = screen;

    /// <summary>The shop that is open is shown anew, and asked for again if it did not answer or its day is over.</summary>
    public void OnOpened()
    {
        if (!Model.IsBusy) QueueShopStateRetrieve();
    }

    public override Task UpdateModel()
    {
        _shown = _current;
        var state = _current is { } shop ? _shopStatesCache.GetValueOrDefault(shop.Name) : null;
        Model.CurrentTabView = _current?.View;
        Model.TimeToNextShop = _current is { Kind: TabType.DailyDeals } && state is not null && Deals is not null ? GetTimeOfDeals() : TimeSpan.Zero;
        Model.Items = [.. (state?.CurrentTab?.Items ?? []).Select(ShopItemModel.FromItem).OrderBy(static item => item.CustomData?.SortingOrder ?? 0)];
        Model.HasFailed = state is null;
        Model.HasNewDeals = Deals is { } daily && AppData.Preferences.GetText(SeenDeals) != DayOf(daily);
        return Task.CompletedTask;
    }

    /// <summary>What fails is told in the log, and the next one follows.</summary>
    public void QueueModelUpdateTask(Func<Task> task)
    {
        _modelUpdateTasks.Enqueue(task);
        if (!Model.IsBusy) Work().Forget();
    }

    public void QueueShopStateRetrieve()
    {
        if (_current is { } shop) QueueModelUpdateTask(() => RetrieveShopState(shop));
    }

    public void ShopTabClicked(UIShopTab tab)
    {
        if (tab.ShopTabView is not { } view) return;
        _current = new(view.ShopName, view.TabType, view);
        if (view.TabType == TabType.DailyDeals && Deals is { } deals) AppData.Preferences.Set(SeenDeals, DayOf(deals));
        view.ScrollToStart();
        QueueShopStateRetrieve();
    }

    public void OnRefreshDailyDealsShop()
    {
        if (_current is { } shop && !Model.IsBusy) QueueModelUpdateTask(() => TryRefreshShop(shop));
    }

    public void OnRefreshTimerCompleted() => QueueShopStateRetrieve();

    public void OnShopItemClicked(ShopItemModel model)
    {
        // A tab that was pressed a moment ago is open, and the offers of the one before are still there.
        if (_shown is not { } shop || model.IsSoldOut || model.IsPurchaseLimitReached || model.IsPurchased && shop.Kind == TabType.DailyDeals) return;
        if (model.ItemType == ShopItemType.Container) ShopRandomBoxConfirmPopup.Show(model, Buy); // wherever it is sold
        else if (shop.Kind == TabType.FeaturedDrops) ShopFeaturedConfirmPopup.Show(model, Buy);
        else ShopConfirmPopup.Show(model, Buy);

        void Buy(ShopItemModel item) => OnBuyItem(item, shop);
    }

    public void OnInfoShopItemClicked(ShopItemModel model) => ShowContents(model).Forget();

    private void OnBuyItem(ShopItemModel item, Shop shop) => QueueModelUpdateTask(async () =>
    {
        var hasFailed = false;
        await Service.TryBuyItem(item, shop.Name, bought => UpdateShopCacheAfterPurchase(bought, shop), () => hasFailed = true);
        if (hasFailed) await UpdateShop(shop); // it may offer something else by now
    });

    private async Task Work()
    {
        Model.IsBusy = true;
        Show();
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
            Show();
        }
    }

    private void Show()
    {
        if (_screen.Exists()) _screen.StartRepaintAsync();
    }

    private async Task RetrieveShopState(Shop shop)
    {
        if (Services.User.GameContext is not null && _standing != ShopService.Standing)
        {
            _standing = ShopService.Standing;
            _shopStatesCache.Clear();
        }
        if (shop.Kind == TabType.DailyDeals && Services.GetTime() >= _dealsEnd) _shopStatesCache.Remove(shop.Name);
        if (!_shopStatesCache.ContainsKey(shop.Name)) await UpdateShop(shop);
    }

    private async Task TryRefreshShop(Shop shop)
    {
        if (await Service.RefreshDailyDealsShop(shop.Name) is { IsValid: true } state) Keep(shop, state);
        else await UpdateShop(shop); // it may have been done all the same
        await Services.User.ReloadUser(); // its price was taken there
    }

    private async Task UpdateShop(Shop shop)
    {
        if (Services.User.GameContext is null) return; // nobody is there to sell to
        if (await RetrieveShop(shop) is { IsValid: true } state) Keep(shop, state);
        else InfoPopup.Open("Shop loading error");
    }

    private static Task<OrvaneShopState?> RetrieveShop(Shop shop) => shop.Kind == TabType.DailyDeals ? Service.GetDailyDealsShop(shop.Name) : Service.GetRegularShop(shop.Name);

    private void Keep(Shop shop, OrvaneShopState state)
    {
        _shopStatesCache[shop.Name] = state;
        if (shop.Kind == TabType.DailyDeals && Deals is { } deals) _dealsEnd = Services.GetTime() + ShopsHelper.GetTimeToNextShop(deals, Services.GetTime());
    }

    private void UpdateShopCacheAfterPurchase(ShopItemModel model, Shop shop)
    {
        if (_shopStatesCache.GetValueOrDefault(shop.Name)?.CurrentTab?.Items?.FirstOrDefault(item => item.Id == model.Id) is { } bought) bought.ActualEligibleQuantity--;
    }

    /// <summary>Of those that are shown. Also when they are over there is a moment left, whose end brings the next.</summary>
    private TimeSpan GetTimeOfDeals() => _dealsEnd - Services.GetTime() is var left && left > TimeSpan.Zero ? left : TimeSpan.FromMilliseconds(1);

    private async Task ShowContents(ShopItemModel model)
    {
        if (_isInfoLoading) return;
        _isInfoLoading = true;
        Log.Debug($"Get shop item info: {model}");
        _screen!.ActivatePreloader(true);
        try
        {
            var bundle = await Service.GetShopBundleById(model.Id!);
            if (!bundle.IsValid) InfoPopup.Open("Shop loading error");
            else if (bundle.DropTables is { Count: > 0 } tables) ShopItemInfoPopup.Open(await Service.GetShopDropTables(tables)).Forget();
            else ShopItemInfoPopup.Open(bundle, model.ContentDescription).Forget();
        }
        catch (Exception e)
        {
            Log.Error(e);
            InfoPopup.Open("Shop loading error");
        }
        finally
        {
            _isInfoLoading = false;
            if (_screen.Exists()) _screen.ActivatePreloader(Model.IsBusy);
        }
    }

    /// <summary>Names a period of deals. Its end is known to some milliseconds, and must not fall now into one hour, now into the next.</summary>
    private static string DayOf(DailyDealsBalance deals)
    {
        var now = Services.GetTime();
        return $"{(now + ShopsHelper.GetTimeToNextShop(deals, now)).AddMinutes(30):yyyy-MM-dd HH}";
    }
}
