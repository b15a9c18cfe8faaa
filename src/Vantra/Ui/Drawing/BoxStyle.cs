namespace Vantra.Ui;

/// <summary>The background of a control: fill, edge, corners, and a shadow or glow round it.</summary>
public sealed record BoxStyle
{
    public Color Top { get; init; }
    public Color Middle { get; init; }
    public Color Bottom { get; init; }

    /// <summary>Where the middle colour stands, between 0 (top) and 1, neither included.</summary>
    public float MiddleAt { get; init; } = .5f;

    /// <summary>The fill runs from left to right instead of from top to bottom.</summary>
    public bool RunsAcross { get; init; }

    public float Radius { get; init; } = 8;
    public float Edge { get; init; }
    public Color EdgeTop { get; init; }
    public Color EdgeBottom { get; init; }

    public Color Glow { get; init; }

    /// <summary>How far the glow reaches, and how far it hangs down.</summary>
    public float GlowSize { get; init; }
    public float GlowDrop { get; init; }

    /// <summary>Top to the right by a fifth of the height: buttons, badges and marks lean, panels never.</summary>
    public bool Leans { get; init; }

    public Color Fill { init => Top = Middle = Bottom = value; }
    public Color EdgeColor { init => EdgeTop = EdgeBottom = value; }

    /// <summary>Covers a place to its very corners.</summary>
    public static BoxStyle Flat(Color fill) => new() { Fill = fill, Radius = 0 };

    public static BoxStyle Gradient(Color top, Color bottom) =>
        new() { Top = top, Middle = Color.Lerp(top, bottom, .5f), Bottom = bottom };
}
