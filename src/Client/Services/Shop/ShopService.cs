using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Items;
using QVX.UI;
using Server.Data.Orvane;

namespace QVX;

/// <summary>
/// The shops of the marketplace. It keeps nothing: what a shop offers is asked for each time, and what was bought comes with the
/// player's data.
/// </summary>
public sealed partial class ShopService
{
    private Action<bool, IssuedInventory?>? _purchaseCompleted;
    private Action<IssuedInventory>? _lootBoxPurchased;

    // Of the service of this game.

    /// <summary>A purchase has ended, well or not; with what it gave, or null.</summary>
    public static event Action<bool, IssuedInventory?>? OnPurchaseCompleted
    {
        add => Services.ShopService._purchaseCompleted += value;
        remove => Services.ShopService._purchaseCompleted -= value;
    }

    /// <summary>A bundle or a box was bought.</summary>
    public static event Action<IssuedInventory>? LootBoxPurchased
    {
        add => Services.ShopService._lootBoxPurchased += value;
        remove => Services.ShopService._lootBoxPurchased -= value;
    }

    /// <summary>What offers and prices go by. Once it has changed, a shop that was read before is out of date.</summary>
    public static (int Cars, CampaignRace Race) Standing => (Services.User.Game.Cars.Count, Services.User.Game.PlayerState.CampaignProgress.LatestPassedRace);

    /// <summary>Of other deals, now: it falls until the next day.</summary>
    public static ItemAmount RefreshPrice =>
        Services.User.GameContext?.GameBalance.DailyDeals is { } deals ? ShopsHelper.GetDailyDealsRefreshCost(deals, Services.GetTime()) : ItemAmount.None;

    private static IMethodExecutor Calls => Services.Server.MethodExecutor;
    private static string PlayerId => Services.User.Game.PlayerId;

    /// <summary>Null when the back end does not answer.</summary>
    public Task<OrvaneShopState?> GetRegularShop(string shopName) =>
        Fetch(Calls.GetShop(PlayerId, shopName), $"Shop retrieve error, shop name:{shopName}");

    /// <inheritdoc cref="GetRegularShop"/>
    public Task<OrvaneShopState?> GetDailyDealsShop(string shopName) =>
        Fetch(Calls.GetDailyDealsShop(PlayerId, shopName), $"Daily deals shop retrieve error, shop name:{shopName}");

    /// <summary>Changes the day's deals at once, for a price. Null when that failed; the player knows then.</summary>
    public async Task<OrvaneShopState?> RefreshDailyDealsShop(string shopName)
    {
        var answer = await Calls.RefreshDailyDealsShop(PlayerId, shopName, RefreshPrice.Amount).TryExecute();
        if (answer.Result is { IsError: false, Shop: { } shop }) return shop;
        InfoPopup.Open("Daily deals shop refresh error");
        return null;
    }

    public async Task<GetShopBundleByIdResponse> GetShopBundleById(string bundleId) =>
        Logged(nameof(GetShopBundleById), bundleId, await Calls.GetShopBundleById(PlayerId, bundleId));

    /// <param name="bundleExternalId">The game's own id.</param>
    public async Task<GetShopBundleByIdResponse> GetShopBundleByExternalId(string bundleExternalId) =>
        Logged(nameof(GetShopBundleByExternalId), bundleExternalId, await Calls.GetShopBundleByExternalId(PlayerId, bundleExternalId));

    /// <summary>In the order of the tables.</summary>
    public Task<GetShopDropTableByIdResponse[]> GetShopDropTables(List<DropTable> dropTables) =>
        Task.WhenAll(dropTables.Select(table => Calls.GetShopDropTableById(PlayerId, table.Id!)));

    /// <summary>False also for an offer without a price.</summary>
    public bool CanBuy(ShopItemModel item) =>
        !item.Price.Equals(ItemAmount.None) && Services.User.Game.Inventory.ContainsItemAmount(item.Price);

    private static async Task<OrvaneShopState?> Fetch(Task<Cloud.Shared.Calls.Orvane.GetShopCallResult> call, string error)
    {
        var answer = await call.TryExecute();
        if (answer.IsSuccess) return answer.Result!.Shop;
        Log.Error(error);
        return null;
    }

    private static GetShopBundleByIdResponse Logged(string operation, string id, GetShopBundleByIdResponse answer)
    {
        Log.Debug($"{operation} '{id}' result, is valid: {answer.IsValid}, id: {answer.Bundle?.Id}");
        return answer;
    }
}

public static partial class Services
{
    public static ShopService ShopService => GetOrTwin<ShopService, ShopService>();
}
