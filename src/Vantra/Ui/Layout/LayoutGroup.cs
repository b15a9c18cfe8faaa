namespace Vantra.Ui;

/// <summary>Space between a box and its content.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }
    public Padding(float sides, float ends) : this(sides, ends, sides, ends) { }

    public float Width => Left + Right;
    public float Height => Top + Bottom;
}

/// <summary>Places the children of its object, except inactive ones.</summary>
public abstract class LayoutGroup : UiComponent, IHasContentSize, ILayoutController
{
    [Authored] public Padding Padding { get; set => SetLayout(ref field, value); }

    /// <summary>Space between the children.</summary>
    [Authored] public float Spacing { get; set => SetLayout(ref field, value); }

    /// <summary>Position of the children when there is more space than they need.</summary>
    [Authored] public Align Align { get; set => SetLayout(ref field, value); }

    int ILayoutController.LayoutOrder => 1;

    public abstract float ContentWidth { get; }
    public abstract float ContentHeight(float width);

    void ILayoutController.Arrange() => Arrange(Rect.Size.X, Rect.Size.Y);

    protected abstract void Arrange(float width, float height);

    /// <summary>Returns the children that take part, in their order.</summary>
    protected List<RectTransform> Items()
    {
        var items = new List<RectTransform>(Transform.Children.Count);
        foreach (var child in Transform.Children)
            if (child is RectTransform rect && child.Object.ActiveSelf && rect.Get<LayoutElement>() is not { IgnoresLayout: true })
                items.Add(rect);
        return items;
    }

    /// <summary>Returns the height that was set for a child, or else what its content needs at a width.</summary>
    protected static float HeightOf(RectTransform item, float width) => Layouts.HeightOf(item, width);

    /// <summary>Places a child, measured from the upper left corner, y down.</summary>
    protected static void Place(RectTransform item, float left, float top, float width, float height) =>
        item.PlaceByLayout(left, top, width, height);

    protected internal override void OnEnable()
    {
        Rect.LayoutControllers++;
        MarkLayout();
    }

    protected internal override void OnDisable() => Rect.LayoutControllers--;
}
