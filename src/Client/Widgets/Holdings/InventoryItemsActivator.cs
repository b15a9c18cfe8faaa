using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.InventoryAmount;

/// <summary>Shows the amounts that a screen cares about. It sits above them.</summary>
public sealed class InventoryItemsActivator : UiComponent
{
    /// <summary>Empty: all below.</summary>
    public List<InventoryAmountItem> Views { get; } = [];

    /// <summary>Those that are always visible stay.</summary>
    public void Setup(IEnumerable<ItemAmount> items)
    {
        if (Views.Count == 0) Views.AddRange(Object.GetAllBelow<InventoryAmountItem>(includeInactive: true));
        HashSet<string> wanted = [.. items.Where(amount => amount.Item is not null).Select(amount => amount.Item!.Name)];
        foreach (var view in Views)
            if (!view.IsAlwaysVisible) view.Object.SetActive(wanted.Contains(view.ItemName));
    }
}
