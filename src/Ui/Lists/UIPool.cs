using Vantra;

namespace QVX.UI;

/// <summary>
/// Rows for data, made from the one that the template holds and kept for the next repaint:
/// <code>_rows.Rebuild(model.Cars, RowTemplate, (row, car, _) => row.Set(car));</code>
/// Belongs to the view that uses it.
/// </summary>
/// <param name="notUseInstance">The template is never shown as a row itself.</param>
public sealed class UIPool<T>(bool notUseInstance = false) where T : Component
{
    private readonly List<T> _items = [];

    /// <summary>The template as it was before the first row was painted on it.</summary>
    private SceneObject? _original;

    public T this[int i] => _items[i];

    /// <summary>Rows that were made, shown or not.</summary>
    public int Count => _items.Count;

    /// <summary>A shown row. Rows are asked for in their order, from 0.</summary>
    /// <param name="onCreate">For a row that is new: binds its buttons.</param>
    public T GetOrCreateItem(int num, T instance, Action<T, int>? onCreate = null)
    {
        if (num >= _items.Count)
        {
            _original ??= instance.Object.Copy();
            var row = num == 0 && !notUseInstance ? instance : Copy(instance);
            onCreate?.Invoke(row, num);
            _items.Add(row);
            num = _items.Count - 1;
        }
        _items[num].Object.SetActive(true);
        return _items[num];
    }

    /// <summary>One row for each element; the rest is hidden.</summary>
    public void Rebuild<T2>(IEnumerable<T2> items, T instance, Action<T, T2, int>? onRepaint = null, Action<T, int>? onCreate = null) =>
        HideRest(Fill(items, 0, instance, onRepaint, onCreate), instance);

    /// <summary>Rows for what is open, then for what is still locked.</summary>
    public void RebuildWithLockedItems<T2>(
        IEnumerable<T2> items, IEnumerable<T2>? lockedItems, T instance, Action<T, T2, bool, int>? onRepaint = null, Action<T, int>? onCreate = null)
    {
        var count = Fill(items, 0, instance, (row, item, i) => onRepaint?.Invoke(row, item, false, i), onCreate);
        HideRest(Fill(lockedItems ?? [], count, instance, (row, item, i) => onRepaint?.Invoke(row, item, true, i), onCreate), instance);
    }

    public void HideUnusedItems(int startIndex)
    {
        for (var i = startIndex; i < _items.Count; i++)
            if (_items[i].Exists()) _items[i].Object.SetActive(false);
    }

    /// <summary>While nothing was ever shown, the template is no row yet, and nobody else hides it.</summary>
    private void HideRest(int count, T instance)
    {
        HideUnusedItems(count);
        if (_items.Count == 0) instance.Object.SetActive(false);
    }

    /// <summary>Hides a row and keeps it behind the others.</summary>
    /// <returns>False when it is not of this pool.</returns>
    public bool ReturnToPool(T item)
    {
        if (!_items.Remove(item)) return false;
        item.Object.SetActive(false);
        _items.Add(item);
        return true;
    }

    private int Fill<T2>(IEnumerable<T2> items, int first, T instance, Action<T, T2, int>? onRepaint, Action<T, int>? onCreate)
    {
        var i = first;
        foreach (var item in items)
        {
            var row = GetOrCreateItem(i, instance, onCreate);
            onRepaint?.Invoke(row, item, i);
            i++;
        }
        return i;
    }

    private T Copy(T instance)
    {
        var copy = _original!.Copy();
        copy.SetActive(false); // it wakes when it is painted, not before
        instance.Object.Parent!.Add(copy);
        return copy.Get<T>()!;
    }
}
