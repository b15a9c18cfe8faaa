using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.UI.InventoryAmount;

public sealed class ItemWidgetModel
{
    /// <summary>Null when there is no item with the name.</summary>
    public Item? Item { get; set; }

    public string Amount { get; set; } = "";
}

public sealed class ItemWidgetPresenter : Presenter<ItemWidgetModel>
{
    private string _itemName = "";

    public bool IsOutdated => Model.Item is null || Model.Amount != Read();

    public void Setup(string itemName) => _itemName = itemName;

    public override Task UpdateModel()
    {
        // Looked up each time, since the player may have signed in after the widget was created.
        Model.Item = Services.User.GameContext?.GameBalance.GetItem(_itemName);
        Model.Amount = Read();
        return Task.CompletedTask;
    }

    private string Read() => Model.Item is { } item && Services.User.Inventory is { } inventory ? inventory.GetAmount(item).ToString(item.AmountFormat) : "";
}
