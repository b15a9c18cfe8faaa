using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl.Clubs;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Grants items.</summary>
public sealed class InboxAddItemsCommand(ItemArray items, string? id, string? sender) : InboxCommand(id, sender)
{
    [JsonProperty] private ItemArray _items = items;

    protected override string CalculateSign() => Id + _items.ToStringTrimmedAmount();

    protected override bool Check() => _items.TryResolve(Context.GameBalance);

    protected override void Execute() => Context.Inventory.AddItems(_items, ItemSourceType.Inbox, Sender ?? "");
}

/// <summary>Grants an amount, or removes a negative one as far as it is available.</summary>
public sealed class InboxAdjustCurrencyCommand(string? id, ItemAmount itemAmount, string? sender) : InboxCommand(id, sender)
{
    [JsonProperty] private ItemAmount _itemAmount = itemAmount;

    protected override string CalculateSign() => Id + _itemAmount.ToStringTrimmedAmount();

    protected override bool Check() => _itemAmount.TryResolve(Context.GameBalance);

    protected override void Execute() => Context.Inventory.Adjust(_itemAmount, ItemSourceType.Inbox, Sender);
}

/// <summary>Charges the price of founding a club.</summary>
public sealed class InboxCreateClubCommand(string? id, string? sender) : InboxCommand(id, sender)
{
    private ClubSettingsBalance? _settings;

    protected override bool Check()
    {
        _settings = Context.GameBalance.ClubSettings;
        if (_settings is not null) return Context.Inventory.ContainsItemsArray(_settings.CreationCost);

        Log.Error("ClubSettings is null");
        return false;
    }

    protected override void Execute() => Context.Inventory.Charge(_settings!.CreationCost ?? [], ItemSourceType.Inbox, "club");
}
