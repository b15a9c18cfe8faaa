namespace Vantra.Ui;

/// <summary>Where content stands in a larger box.</summary>
public enum Align
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, Center, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
}

internal static class AlignExtensions
{
    /// <summary>Share of the free room that lies to the left.</summary>
    public static float X(this Align align) => (int)align % 3 / 2f;

    /// <summary>Share of the free room that lies above.</summary>
    public static float Y(this Align align) => (int)align / 3 / 2f;
}
