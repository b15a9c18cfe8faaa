namespace QVX.Race;

/// <summary>The range of a tachometer.</summary>
public static class RevScale
{
    public const int Headroom = 400, MinEnd = 1000, MaxEnd = 12000, Thousand = 1000;

    /// <summary>Returns the end of the scale in whole thousands, with some room above the limiter.</summary>
    public static float GetEnd(float revLimiter)
    {
        var top = revLimiter + Headroom;
        return Math.Clamp(top - top % Thousand + Thousand, MinEnd, MaxEnd);
    }
}
