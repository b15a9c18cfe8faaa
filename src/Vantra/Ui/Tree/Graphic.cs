using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A component that draws in its object's rectangle, behind the object's children.</summary>
public abstract class Graphic : UiComponent
{
    /// <summary>The colour that was set, or that of normal text.</summary>
    public Color Color
    {
        get => OwnColor ?? Style.Text;
        set => OwnColor = value;
    }

    /// <summary>If null, a text or icon has the colour of the control around it, and a picture its own colours.</summary>
    [Authored(Optional = true)] public Color? OwnColor { get; set => SetPaint(ref field, value); }

    /// <summary>Whether the pointer stops here; otherwise it reaches what lies below, and finally the 3D scene.</summary>
    [Authored] public bool CatchesPointer { get; set; }

    /// <param name="box">In canvas units, y down.</param>
    protected internal abstract void Draw(Painter painter, SKRect box);

    /// <summary>Whether a point in the same units lies on what is drawn.</summary>
    protected internal virtual bool Contains(Vector2 point, SKRect box) => box.Contains(point.X, point.Y);

    /// <summary>Tests a point for slanted shapes.</summary>
    protected static bool SlantedContains(Vector2 point, SKRect box) =>
        box.Contains(point.X + Painter.Slant * (point.Y - box.MidY), point.Y);

    protected internal override void OnEnable() => MarkLayout();
    protected internal override void OnDisable() => MarkLayout();
}
