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
/// The shops of the marketplace. Nothing is cached: offers are requested each time, and purchased items arrive with the
/// player's data.
/// </summary>
public sealed partial class ShopService
{
    private Action<bool, IssuedInventory?>? _purchaseCompleted;
    private Action<IssuedInventory>? _lootBoxPurchased;

    // The static events are those of this game's service.

    /// <summary>Raised when a purchase has ended: whether it succeeded, and what it granted, or null.</summary>
    public static event Action<bool, IssuedInventory?>? OnPurchaseCompleted
    {
        add => Services.ShopService._purchaseCompleted += value;
        remove => Services.ShopService._purchaseCompleted -= value;
    }

    /// <summary>Raised when a bundle or a loot box was bought.</summary>
    public static event Action<IssuedInventory>? LootBoxPurchased
    {
        add => Services.ShopService._lootBoxPurchased += value;
        remove => Services.ShopService._lootBoxPurchased -= value;
    }

    /// <summary>The player's progress that offers and prices depend on. A shop that was loaded before it changed is out of date.</summary>
    public static (int Cars, CampaignRace Race) PlayerProgress => (Services.User.Game.Cars.Count, Services.User.Game.PlayerState.CampaignProgress.LatestPassedRace);

    /// <summary>The current price of new daily deals, which falls until the next day.</summary>
    public static ItemAmount RefreshPrice =>
        Services.User.GameContext?.GameBalance.DailyDeals is { } deals ? ShopsHelper.GetDailyDealsRefreshCost(deals, Services.GetTime()) : ItemAmount.None;

    private static IMethodExecutor Calls => Services.Server.MethodExecutor;
    private static string PlayerId => Services.User.Game.PlayerId;

    /// <summary>Returns null when the request fails.</summary>
    public Task<OrvaneShopState?> GetRegularShop(string shopName) =>
        Fetch(Calls.GetShop(PlayerId, shopName), $"Shop retrieve error, shop name:{shopName}");

    /// <inheritdoc cref="GetRegularShop"/>
    public Task<OrvaneShopState?> GetDailyDealsShop(string shopName) =>
        Fetch(Calls.GetDailyDealsShop(PlayerId, shopName), $"Daily deals shop retrieve error, shop name:{shopName}");

    /// <summary>Pays for new daily deals. Returns null when that failed, after telling the player.</summary>
    /// <param name="price">What the player was shown: a refresh that costs more by now is refused.</param>
    public async Task<OrvaneShopState?> RefreshDailyDealsShop(string shopName, decimal price)
    {
        var answer = await Calls.RefreshDailyDealsShop(PlayerId, shopName, price).TryExecute();
        if (answer.Result is { IsError: false, Shop: { } shop }) return shop;
        if (!answer.Exception.IsReported()) InfoPopup.Open("Daily deals shop refresh error"); // it may have been paid
        return null;
    }

    public async Task<GetShopBundleByIdResponse> GetShopBundleById(string bundleId) =>
        LogResult(nameof(GetShopBundleById), bundleId, await Calls.GetShopBundleById(PlayerId, bundleId));

    /// <param name="bundleExternalId">The game's own id.</param>
    public async Task<GetShopBundleByIdResponse> GetShopBundleByExternalId(string bundleExternalId) =>
        LogResult(nameof(GetShopBundleByExternalId), bundleExternalId, await Calls.GetShopBundleByExternalId(PlayerId, bundleExternalId));

    /// <summary>Returns the results in the order of the tables.</summary>
    public Task<GetShopDropTableByIdResponse[]> GetShopDropTables(List<DropTable> dropTables) =>
        Task.WhenAll(dropTables.Select(table => Calls.GetShopDropTableById(PlayerId, table.Id!)));

    /// <summary>Whether the player can afford an offer. False for one without a price.</summary>
    public bool CanBuy(ShopItemModel item) =>
        !item.Price.Equals(ItemAmount.None) && Services.User.Game.Inventory.ContainsItemAmount(item.Price);

    private static async Task<OrvaneShopState?> Fetch(Task<Cloud.Shared.Calls.Orvane.GetShopCallResult> call, string error)
    {
        var answer = await call.TryExecute();
        if (answer.IsSuccess) return answer.Result!.Shop;
        Log.Error(error);
        return null;
    }

    private static GetShopBundleByIdResponse LogResult(string operation, string id, GetShopBundleByIdResponse answer)
    {
        Log.Debug($"{operation} '{id}' result, is valid: {answer.IsValid}, id: {answer.Bundle?.Id}");
        return answer;
    }
}

public static partial class Services
{
    public static ShopService ShopService => GetOrCreate<ShopService, ShopService>();
}
