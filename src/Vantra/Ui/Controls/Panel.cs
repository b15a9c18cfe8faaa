using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A background in one of the roles of <see cref="Style"/>. The pointer does not pass through it.</summary>
public sealed class Panel : Graphic
{
    public Panel() => CatchesPointer = true;

    [Authored] public BoxStyle Role { get; set => SetPaint(ref field, value); } = Style.Panel;

    /// <summary>Whether children are clipped at its round corners.</summary>
    [Authored] public bool ClipsContent { get; set => SetPaint(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box) => painter.Box(Role, box);

    protected internal override bool Contains(Vector2 point, SKRect box) =>
        Role.IsSlanted ? SlantedContains(point, box) : base.Contains(point, box);
}
