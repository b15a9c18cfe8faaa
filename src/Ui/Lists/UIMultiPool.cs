using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Base class of the rows in a <see cref="UIMultiPool"/>.</summary>
public abstract class UIItemPool : UiComponent
{
    /// <param name="immediately">Skips the animation.</param>
    public virtual void Select(bool selected, bool immediately) { }
}

/// <summary>A type of row, identified by its component type and a number.</summary>
/// <param name="Build">Creates further rows; null copies the first one.</param>
public readonly record struct UICustomPool(UIItemPool View, int Num = 0, Func<SceneObject>? Build = null);

/// <summary>A pool for lists with several types of rows, which are taken and returned individually.</summary>
public sealed class UIMultiPool : UiComponent
{
    private readonly Dictionary<UIItemPool, (UIPool<UIItemPool> Rows, int Used)> _pools = [];

    [Authored] public List<UICustomPool> Templates { get; } = [];

    /// <summary>Returns a visible row, or null when there is no template of the type.</summary>
    public T? Get<T>(int num) where T : UIItemPool
    {
        if (GetPool<T>(num) is not { View: { } template } kind) return null;
        var (rows, used) = _pools.GetValueOrDefault(template, (new(build: kind.Build), 0));
        _pools[template] = (rows, used + 1);
        return rows.GetOrCreateItem(used, template) as T;
    }

    public void ReturnItem<T>(T item, int num) where T : UIItemPool
    {
        // Keeps rows in use before the free ones.
        if (GetPoolByType(item.GetType(), num).View is { } template && _pools.TryGetValue(template, out var pool) && pool.Rows.ReturnToPool(item))
            _pools[template] = pool with { Used = pool.Used - 1 };
    }

    public void HideTemplates()
    {
        foreach (var template in Templates) template.View.Object.SetActive(false);
    }

    /// <summary>Returns the template of a type; its view is null when there is none.</summary>
    public UICustomPool GetPool<T>(int num) where T : UIItemPool => GetPoolByType(typeof(T), num);

    private UICustomPool GetPoolByType(Type type, int num) =>
        Templates.Find(template => template.View.GetType() == type && template.Num == num);
}
