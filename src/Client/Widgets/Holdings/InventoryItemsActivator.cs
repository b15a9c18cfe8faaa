using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.InventoryAmount;

/// <summary>Shows the item amounts that a screen needs. Belongs on a common parent of them.</summary>
public sealed class InventoryItemsActivator : UiComponent
{
    /// <summary>The controlled items; if empty, all below this object.</summary>
    public List<InventoryAmountItem> Views { get; } = [];

    /// <summary>Shows the given items and hides the others, except those that are always visible.</summary>
    public void Setup(IEnumerable<ItemAmount> items)
    {
        if (Views.Count == 0) Views.AddRange(Object.GetAllBelow<InventoryAmountItem>(includeInactive: true));
        HashSet<string> wanted = [.. items.Where(amount => amount.Item is not null).Select(amount => amount.Item!.Name)];
        foreach (var view in Views)
            if (!view.IsAlwaysVisible) view.Object.SetActive(wanted.Contains(view.ItemName));
    }
}
