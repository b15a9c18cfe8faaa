namespace Vantra.Ui;

/// <summary>The look of a control in one state.</summary>
/// <param name="Box">Null for a control that consists only of its content.</param>
/// <param name="Ink">Colour of texts and icons in it that have none of their own.</param>
public sealed record ControlLook(BoxStyle? Box, Color Ink)
{
    /// <summary>Opacity of the content.</summary>
    public float ContentOpacity { get; init; } = 1;

    /// <summary>Whether coloured icons are drawn in the ink as well, such as a coin on lime.</summary>
    public bool IsPlain { get; init; }
}

/// <summary>The looks of a control in all states; <see cref="Style"/> holds the roles.</summary>
public sealed record ControlStyle(ControlLook Normal, ControlLook Hover, ControlLook Pressed, ControlLook Disabled)
{
    /// <summary>For toggles, rows and tiles that are on or chosen.</summary>
    public ControlLook? Chosen { get; init; }

    /// <summary>Style of its text; null for one in capitals that depends on the height.</summary>
    public TextStyle? Text { get; init; }

    /// <summary>Distance from the box to the focus ring; negative in lists, where the ring lies inside.</summary>
    public float FocusGap { get; init; } = 4;

    /// <summary>Scale of the control while it is held down.</summary>
    public float PressedScale { get; init; } = .97f;
}
