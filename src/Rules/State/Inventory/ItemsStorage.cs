using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Cloud.Shared.Game.Items;

/// <summary>Holds some kinds of items up to a capacity.</summary>
public interface IItemStorage
{
    IEnumerable<Item> StorableItems { get; }
    decimal Capacity { get; }
    decimal Amount { get; }
}

/// <summary>A storage whose items lie in the inventory.</summary>
public abstract class ItemsStorage : IItemStorage
{
    protected IInventory Inventory { get; set; } = null!;

    public virtual IEnumerable<Item> StorableItems { get; protected set; } = [];
    public virtual decimal Capacity => CalculateCapacity();
    public virtual decimal Amount => StorableItems.Sum(Inventory.GetAmount);

    protected abstract decimal CalculateCapacity();
}
