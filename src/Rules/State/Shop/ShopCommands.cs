using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>Refreshes the daily deals early, for a price.</summary>
public sealed class RefreshDailyDealsShopCommand : Command
{
    private DailyDealsBalance _balance = null!;
    private ItemAmount _cost = ItemAmount.None;

    [JsonProperty] public float PercentTo { get; set; }

    public bool GetDailyDealsBalance(out DailyDealsBalance balance) => (balance = Context.GameBalance.DailyDeals!) is not null;

    protected override bool Check()
    {
        if (!GetDailyDealsBalance(out _balance))
        {
            Log.Error("Unable to get daily deals balance.");
            return false;
        }
        _cost = ShopsHelper.GetDailyDealsRefreshCost(_balance, IssueTime);
        return Context.Inventory.ContainsItemAmount(_cost);
    }

    protected override void Execute()
    {
        Context.Inventory.Charge(_cost, ItemSourceType.Shop, _balance.Name);

        var shop = Context.PlayerState.ShopState;
        shop.DailyDealsShopOffset++;
        shop.PurchasedItems.Clear();
    }
}

/// <summary>Counts a purchase of an offer that can be bought a limited number of times.</summary>
[ClientCommand]
public sealed class IncrementLimitedPurchaseCommand(string limitedPurchaseKey) : Command
{
    [JsonProperty] public string LimitedPurchaseKey { get; set; } = limitedPurchaseKey;

    protected override bool Check() => IsName(LimitedPurchaseKey);

    protected override void Execute() => Context.PlayerState.ShopState.LimitedPurchases.Add(LimitedPurchaseKey);
}

/// <summary>Records which shop items an order contained. Sent by the back end.</summary>
public sealed class ShopItemPurchasedCommand(List<string> itemsShopIds) : Command
{
    [JsonProperty] public List<string> ItemsShopIds { get; set; } = itemsShopIds;

    protected override void Execute() => Context.PlayerState.ShopState.PurchasedItems.AddRange(ItemsShopIds);
}
