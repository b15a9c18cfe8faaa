using Lanternfold.EventTracker;
using QVX.UI;
using Server.Data.Orvane;

namespace QVX;

public sealed class AnalyticsLootBoxPurchase : AnalyticEvent
{
    public AnalyticsLootBoxPurchase() => On<IssuedInventory>(
        static handler => ShopService.LootBoxPurchased += handler, static handler => ShopService.LootBoxPurchased -= handler,
        issued =>
        {
            if (issued is not null) Track(EventName, new EventAttributes { { "prize_list", issued.ToStringIssuedItems() } });
        });

    public override string EventName => "lootbox_purchased";
}

/// <summary>The player has looked into a box before buying it.</summary>
public sealed class AnalyticsLootBoxInfoOpen : AnalyticEvent
{
    public AnalyticsLootBoxInfoOpen() => On<bool>(
        static handler => ShopItemInfoPopup.LootBoxInfoOpened += handler, static handler => ShopItemInfoPopup.LootBoxInfoOpened -= handler, _ => Track(EventName));

    public override string EventName => "lootbox_info_opened";
}
