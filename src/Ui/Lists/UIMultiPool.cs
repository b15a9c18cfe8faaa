using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A row that a <see cref="UIMultiPool"/> hands out.</summary>
public abstract class UIItemPool : UiComponent
{
    /// <param name="immediately">Without its movement.</param>
    public virtual void Select(bool selected, bool immediately) { }
}

/// <summary>One kind of row: its type and, among rows of one type, a number.</summary>
/// <param name="Build">Makes another; without it rows are copies of the first.</param>
public readonly record struct UICustomPool(UIItemPool View, int Num = 0, Func<SceneObject>? Build = null);

/// <summary>Rows of several kinds in one list, handed out and given back one by one.</summary>
public sealed class UIMultiPool : UiComponent
{
    private readonly Dictionary<UIItemPool, (UIPool<UIItemPool> Rows, int Used)> _pools = [];

    [Authored] public List<UICustomPool> Templates { get; } = [];

    /// <summary>A shown row; none when no template is of that kind.</summary>
    public T? Get<T>(int num) where T : UIItemPool
    {
        if (GetPool<T>(num) is not { View: { } template } kind) return null;
        var (rows, used) = _pools.GetValueOrDefault(template, (new(build: kind.Build), 0));
        _pools[template] = (rows, used + 1);
        return rows.GetOrCreateItem(used, template) as T;
    }

    public void ReturnItem<T>(T item, int num) where T : UIItemPool
    {
        // Rows that are in use stay in front of the others.
        if (GetPoolByType(item.GetType(), num).View is { } template && _pools.TryGetValue(template, out var pool) && pool.Rows.ReturnToPool(item))
            _pools[template] = pool with { Used = pool.Used - 1 };
    }

    public void HideTemplates()
    {
        foreach (var template in Templates) template.View.Object.SetActive(false);
    }

    /// <summary>Without a view where there is no such kind.</summary>
    public UICustomPool GetPool<T>(int num) where T : UIItemPool => GetPoolByType(typeof(T), num);

    private UICustomPool GetPoolByType(Type type, int num) =>
        Templates.Find(template => template.View.GetType() == type && template.Num == num);
}
