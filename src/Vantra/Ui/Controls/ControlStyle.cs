namespace Vantra.Ui;

/// <summary>One state of a control.</summary>
/// <param name="Box">Without one the control is its content alone.</param>
/// <param name="Ink">Colour of texts and icons in it that have none of their own.</param>
public sealed record ControlLook(BoxStyle? Box, Color Ink)
{
    /// <summary>Of everything that stands in the control.</summary>
    public float ContentOpacity { get; init; } = 1;

    /// <summary>Coloured icons are drawn in the ink as well: a coin on lime.</summary>
    public bool IsPlain { get; init; }
}

/// <summary>All states of a control; <see cref="Style"/> holds the roles.</summary>
public sealed record ControlStyle(ControlLook Normal, ControlLook Hover, ControlLook Pressed, ControlLook Disabled)
{
    /// <summary>For toggles, rows and tiles: the one that is on.</summary>
    public ControlLook? Chosen { get; init; }

    /// <summary>Of its text; without one the type follows the height, in capitals.</summary>
    public TextStyle? Text { get; init; }

    /// <summary>From the box out to the ring of the keyboard's focus; what stands in lists draws it inside.</summary>
    public float FocusGap { get; init; } = 4;

    /// <summary>How large the control is while it is held down.</summary>
    public float PressedScale { get; init; } = .97f;
}
