namespace Vantra.Ui;

/// <summary>The background of a control: fill, edge, corners, and a shadow or glow round it.</summary>
public sealed record BoxStyle
{
    public Color Top { get; init; }
    public Color Middle { get; init; }
    public Color Bottom { get; init; }

    /// <summary>Position of the middle colour, between 0 (top) and 1, neither included.</summary>
    public float MiddleAt { get; init; } = .5f;

    /// <summary>Whether the fill runs from left to right instead of from top to bottom.</summary>
    public bool RunsAcross { get; init; }

    public float Radius { get; init; } = 8;
    public float Edge { get; init; }
    public Color EdgeTop { get; init; }
    public Color EdgeBottom { get; init; }

    public Color Glow { get; init; }

    /// <summary>How far the glow reaches.</summary>
    public float GlowSize { get; init; }
    /// <summary>How far the glow is shifted down.</summary>
    public float GlowDrop { get; init; }

    /// <summary>
    /// Whether the sides are slanted: the top lies further right by a fifth of the height. For buttons,
    /// badges and marks, never for panels.
    /// </summary>
    public bool IsSlanted { get; init; }

    public Color Fill { init => Top = Middle = Bottom = value; }
    public Color EdgeColor { init => EdgeTop = EdgeBottom = value; }

    /// <summary>A plain fill with square corners.</summary>
    public static BoxStyle Flat(Color fill) => new() { Fill = fill, Radius = 0 };

    public static BoxStyle Gradient(Color top, Color bottom) =>
        new() { Top = top, Middle = Color.Lerp(top, bottom, .5f), Bottom = bottom };
}
