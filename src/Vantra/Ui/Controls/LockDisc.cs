using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Darkens a tile or picture that is still locked, and shows a lock in a disc.</summary>
public sealed class LockDisc : Graphic
{
    private const float IconShare = .5f;

    private BoxStyle _disc = Style.Tool.Normal.Box!;

    /// <summary>Diameter of the disc.</summary>
    [Authored] public float Size { get; set => SetPaint(ref field, value); } = 56;

    /// <summary>Corner radius of what it covers.</summary>
    [Authored] public float Radius { get; set => SetPaint(ref field, value); } = 12;

    /// <summary>How far the disc lies above the middle, to leave space for a name below.</summary>
    [Authored] public float Raised { get; set => SetPaint(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        painter.Fill(box, Style.Night.WithAlpha(.62f), Radius);
        var disc = SKRect.Create(box.MidX - Size / 2, box.MidY - Raised - Size / 2, Size, Size);
        if (_disc.Radius != Size / 2) _disc = _disc with { Radius = Size / 2 };
        painter.Box(_disc, disc);
        disc.Inflate(-Size * (1 - IconShare) / 2, -Size * (1 - IconShare) / 2);
        Icon.Lock.Draw(painter, disc, Style.Text);
    }
}
