namespace Vantra.Ui;

/// <summary>Position of content in a larger box.</summary>
public enum Align
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, Center, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
}

internal static class AlignExtensions
{
    /// <summary>Returns the share of the free space that lies to the left.</summary>
    public static float X(this Align align) => (int)align % 3 / 2f;

    /// <summary>Returns the share of the free space that lies above.</summary>
    public static float Y(this Align align) => (int)align / 3 / 2f;
}
