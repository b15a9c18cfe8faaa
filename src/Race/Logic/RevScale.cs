namespace QVX.Race;

/// <summary>The range of a tachometer.</summary>
public static class RevScale
{
    public const int Room = 400, Shortest = 1000, Longest = 12000, Thousand = 1000;

    /// <summary>Returns the end of the scale in whole thousands, with some room above the limiter.</summary>
    public static float GetEnd(float revLimiter)
    {
        var top = revLimiter + Room;
        return Math.Clamp(top - top % Thousand + Thousand, Shortest, Longest);
    }
}
