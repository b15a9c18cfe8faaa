using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Something that is drawn in its object's rectangle, below the object's children.</summary>
public abstract class Graphic : UiComponent
{
    /// <summary>The one that was set, or white.</summary>
    public Color Color
    {
        get => OwnColor ?? Style.Text;
        set => OwnColor = value;
    }

    /// <summary>Without one, a text or icon takes the colour of the control that it stands in, and a picture keeps its own.</summary>
    [Authored(Optional = true)] public Color? OwnColor { get; set => SetPaint(ref field, value); }

    /// <summary>Whether the pointer stops here; otherwise it reaches what lies below, at last the 3D scene.</summary>
    [Authored] public bool CatchesPointer { get; set; }

    /// <param name="box">In canvas units, y down.</param>
    protected internal abstract void Draw(Painter painter, SKRect box);

    /// <summary>Whether a point in the same units lies on what is drawn.</summary>
    protected internal virtual bool Contains(Vector2 point, SKRect box) => box.Contains(point.X, point.Y);

    /// <summary>For shapes that lean.</summary>
    protected static bool LeaningContains(Vector2 point, SKRect box) =>
        box.Contains(point.X + Painter.Lean * (point.Y - box.MidY), point.Y);

    protected internal override void OnEnable() => MarkLayout();
    protected internal override void OnDisable() => MarkLayout();
}
