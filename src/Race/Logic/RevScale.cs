namespace QVX.Race;

/// <summary>How far a tachometer reaches.</summary>
public static class RevScale
{
    public const int Room = 400, Shortest = 1000, Longest = 12000, Thousand = 1000;

    /// <summary>Whole thousands with some room above the limiter.</summary>
    public static float GetEnd(float revLimiter)
    {
        var top = revLimiter + Room;
        return Math.Clamp(top - top % Thousand + Thousand, Shortest, Longest);
    }
}
