using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A sprite, or without one a plain piece in a colour: a line, a bar, a veil.</summary>
public sealed class Image : Graphic
{
    [Authored(Optional = true)] public Sprite? Sprite { get; set => SetPaint(ref field, value); }

    /// <summary>Of the plain piece and of pictures.</summary>
    [Authored] public float Radius { get; set => SetPaint(ref field, value); }

    /// <summary>Of the plain piece.</summary>
    [Authored] public bool Leans { get; set => SetPaint(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (Sprite is { } sprite) sprite.Draw(painter, box, OwnColor);
        else painter.Fill(box, Color, Radius, Leans);
    }
}
