using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.UI.InventoryTicketStorage;

public sealed class ItemWidgetModel
{
    public Item? Item { get; set; }

    /// <summary>Number of tickets needed for one use.</summary>
    public decimal Cost { get; set; }

    public bool IsShowTimer { get; set; }
    public bool IsNotEnough { get; set; }

    /// <summary>Whether tickets are missing and regenerate.</summary>
    public bool IsFilling { get; set; }

    public string Amount { get; set; } = "";
    public string MaxAmount { get; set; } = "";

    /// <summary>Time until the next ticket.</summary>
    public TimeSpan Timer { get; set; }
}

/// <summary>The player's tickets of one type. An item without a ticket storage has an amount but no limit.</summary>
public sealed class ItemWidgetPresenter : Presenter<ItemWidgetModel>
{
    public void Setup(Item item, decimal cost) => (Model.Item, Model.Cost) = (item, cost);

    public override Task UpdateModel()
    {
        if (Model.Item is not { } item || Services.User.Inventory is not { } inventory) return Task.CompletedTask;
        var storage = inventory.TicketProvider.GetStorageFor(item) as TicketStorage;
        var amount = storage?.Amount ?? inventory.GetAmount(item);

        Model.Amount = amount.ToString(item.AmountFormat);
        Model.MaxAmount = storage?.Capacity.ToString(item.AmountFormat) ?? "";
        Model.IsNotEnough = amount < Model.Cost;
        Model.Timer = storage?.RemainingTime ?? TimeSpan.Zero;
        Model.IsFilling = Model.IsShowTimer = amount < storage?.Capacity;
        return Task.CompletedTask;
    }
}
