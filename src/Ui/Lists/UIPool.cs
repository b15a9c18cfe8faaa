using Vantra;

namespace QVX.UI;

/// <summary>
/// Reuses the rows of a list between repaints. Belongs to the view that shows the list. The template contains the first row and
/// defines how rows are created:
/// <code>
/// new SceneObject("cars") { place, new Column(), _cars.First(() => new CarRow().Build(presenter.OnSelect)) }
/// _cars.Rebuild(model.Cars, (row, car, _) => row.Set(car));
/// </code>
/// </summary>
/// <param name="notUseInstance">Whether the template is never used as a row itself.</param>
/// <param name="build">Creates a row; null copies the template.</param>
public sealed class UIPool<T>(bool notUseInstance = false, Func<SceneObject>? build = null) where T : Component
{
    private readonly List<T> _items = [];
    private Func<SceneObject>? _build = build;
    private T? _first;

    /// <summary>A copy of the template before it was first used as a row, as the source of further copies.</summary>
    private SceneObject? _original;

    public T this[int i] => _items[i];

    /// <summary>The parent of the rows.</summary>
    public SceneObject Place => _first!.Object.Parent!;

    /// <summary>Number of created rows, including hidden ones.</summary>
    public int Count => _items.Count;

    /// <summary>Creates the first row, hidden until it has data. Further rows are added to the same parent.</summary>
    public SceneObject First(Func<SceneObject> build)
    {
        _build = build;
        var first = build();
        first.SetActive(false);
        _first = first.Get<T>();
        return first;
    }

    /// <summary>Shows one row for each element and hides the rest.</summary>
    /// <param name="onCreate">Called for each new row, for example to connect its buttons.</param>
    public void Rebuild<T2>(IEnumerable<T2> items, Action<T, T2, int> onRepaint, Action<T, int>? onCreate = null) => Rebuild(items, _first!, onRepaint, onCreate);

    /// <summary>Returns a row and makes it visible. Rows must be requested in order, starting at 0.</summary>
    /// <param name="onCreate">Called for a new row, for example to connect its buttons.</param>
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

    /// <summary>Shows one row for each element and hides the rest.</summary>
    public void Rebuild<T2>(IEnumerable<T2> items, T instance, Action<T, T2, int>? onRepaint = null, Action<T, int>? onCreate = null) =>
        HideRest(Fill(items, 0, instance, onRepaint, onCreate), instance);

    /// <summary>Shows rows for the available items, followed by the locked ones.</summary>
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

    /// <summary>Hides unused rows, and the template as long as it has not become a row.</summary>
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
        row.SetActive(false); // so that it wakes only when it is shown
        instance.Object.Parent!.Add(UIClickSound.AddTo(row)); // the screen has only given click sounds to the controls that existed when it was created
        return row.Get<T>()!;
    }
}
