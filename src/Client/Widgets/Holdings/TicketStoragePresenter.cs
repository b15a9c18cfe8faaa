using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.UI.InventoryTicketStorage;

public sealed class ItemWidgetModel
{
    public Item? Item { get; set; }

    /// <summary>Tickets that one use takes.</summary>
    public decimal Cost { get; set; }

    public bool IsShowTimer { get; set; }
    public bool IsNotEnough { get; set; }

    /// <summary>Some are missing and come back by themselves.</summary>
    public bool IsFilling { get; set; }

    public string Amount { get; set; } = "";
    public string MaxAmount { get; set; } = "";

    /// <summary>Until the next one.</summary>
    public TimeSpan Timer { get; set; }
}

/// <summary>What the player has of one kind of ticket. An item that is kept nowhere has an amount and no limit.</summary>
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
