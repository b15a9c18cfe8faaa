using Vantra;

namespace QVX.UI;

/// <summary>
/// Rows for data, kept for the next repaint. It belongs to the view that uses it. The tree holds the first row and says how
/// one is made:
/// <code>
/// new SceneObject("cars") { place, new Column(), _cars.First(() => new CarRow().Build(presenter.OnSelect)) }
/// _cars.Rebuild(model.Cars, (row, car, _) => row.Set(car));
/// </code>
/// </summary>
/// <param name="notUseInstance">The template is never shown as a row itself.</param>
/// <param name="build">Makes a row; without it rows are copies of the template.</param>
public sealed class UIPool<T>(bool notUseInstance = false, Func<SceneObject>? build = null) where T : Component
{
    private readonly List<T> _items = [];
    private Func<SceneObject>? _build = build;
    private T? _first;

    /// <summary>The template as it was before the first row was painted on it; for rows that are copied.</summary>
    private SceneObject? _original;

    public T this[int i] => _items[i];

    /// <summary>In which the rows stand.</summary>
    public SceneObject Place => _first!.Object.Parent!;

    /// <summary>Rows that were made, shown or not.</summary>
    public int Count => _items.Count;

    /// <summary>The first row, to stand where all are to stand. It is not seen before it shows something.</summary>
    public SceneObject First(Func<SceneObject> build)
    {
        _build = build;
        var first = build();
        first.SetActive(false);
        _first = first.Get<T>();
        return first;
    }

    /// <summary>One row for each element; the rest is hidden.</summary>
    /// <param name="onCreate">For a row that is new: binds its buttons.</param>
    public void Rebuild<T2>(IEnumerable<T2> items, Action<T, T2, int> onRepaint, Action<T, int>? onCreate = null) => Rebuild(items, _first!, onRepaint, onCreate);

    /// <summary>A shown row. Rows are asked for in their order, from 0.</summary>
    /// <param name="onCreate">For a row that is new: binds its buttons.</param>
    public T GetOrCreateItem(int num, T instance, Action<T, int>? onCreate = null)
    {
        if (num >= _items.Count)
        {
            if (_build is null) _original ??= instance.Object.Copy();
            var row = num == 0 && !notUseInstance ? instance : Make(instance);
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
    public void RebuildWithLockedItems<T2>(IEnumerable<T2> items, IEnumerable<T2>? lockedItems, Action<T, T2, bool, int> onRepaint) =>
        RebuildWithLockedItems(items, lockedItems, _first!, onRepaint);

    /// <inheritdoc cref="RebuildWithLockedItems{T2}(IEnumerable{T2},IEnumerable{T2}?,Action{T,T2,bool,int})"/>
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

    private T Make(T instance)
    {
        var row = _build?.Invoke() ?? _original!.Copy();
        row.SetActive(false); // it wakes when it is painted, not before
        instance.Object.Parent!.Add(UIClickSound.AddTo(row)); // its screen gave one to what it had when it was made
        return row.Get<T>()!;
    }
}
