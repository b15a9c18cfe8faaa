using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace YKDebugger.CodeBase;

/// <summary>Moves a panel with the pointer, within its parent. Both are anchored at the upper left.</summary>
public sealed class DragHandler : UiComponent, IPointerDrag
{
    [Authored] public required RectTransform Dragged { get; init; }
    [Authored] public required RectTransform Parent { get; init; }

    /// <summary>From the upper left; down is negative.</summary>
    [Authored] public Vector2 FirstPlace { get; init; }

    void IPointerDrag.OnBeginDrag(PointerEvent e) { }
    void IPointerDrag.OnEndDrag(PointerEvent e) { }

    public void OnDrag(PointerEvent e)
    {
        var (room, moved) = (Parent.Size - Dragged.Size, Dragged.AnchoredPosition + e.Delta * Parent.Size / Window.Size);
        Dragged.AnchoredPosition = new(Math.Clamp(moved.X, 0, MathF.Max(room.X, 0)), Math.Clamp(moved.Y, -MathF.Max(room.Y, 0), 0));
    }

    protected override void OnStart() => Dragged.AnchoredPosition = FirstPlace;
}

/// <summary>Resizes a panel by its lower right corner.</summary>
public sealed class ResizeHandler : UiComponent, IPointerDrag
{
    private readonly Vector2 _minSize = new(460, 80);

    [Authored] public required RectTransform Resized { get; init; }
    [Authored] public required RectTransform Parent { get; init; }

    void IPointerDrag.OnBeginDrag(PointerEvent e) { }
    void IPointerDrag.OnEndDrag(PointerEvent e) { }

    public void OnDrag(PointerEvent e) =>
        Resized.SizeDelta = Vector2.Max(_minSize, Resized.SizeDelta + e.Delta * new Vector2(1, -1) * Parent.Size / Window.Size);

    protected override void OnStart() => Resized.SizeDelta = Parent.Size / 2;
}
