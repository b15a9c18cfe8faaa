namespace QVX.Cloud.Shared.Utilities;

public static class DistanceUtils
{
    // Longest first: rounding down returns the first distance that a measured value reaches. 60 ft, the shortest, is the fallback.
    private static readonly Distance[] Descending =
    [
        Distance.Distance1, Distance.Distance12, Distance.Distance14, Distance.Distance1000Ft, Distance.Distance18,
        Distance.Distance330Ft, Distance.Distance165Ft, Distance.Distance85Ft,
    ];

    public static float ToValue(this Distance distance) => distance switch
    {
        Distance.Distance1 => 1609.344f,
        Distance.Distance12 => 804.672f,
        Distance.Distance14 => 402.336f,
        Distance.Distance18 => 201.168f,
        Distance.Distance85Ft => 25.908f,
        Distance.Distance165Ft => 50.292f,
        Distance.Distance330Ft => 100.584f,
        Distance.Distance60Ft => 18.288f,
        // One float step above 304.8f, so a length entered elsewhere as 304.8 falls short of it.
        Distance.Distance1000Ft => 304.80002f,
        _ => 0,
    };

    public static float Meters(this Distance distance) => distance.ToValue();

    public static bool ValidDistance(float meters) => meters is > 18.2f and < 1610f;

    /// <summary>Returns the longest distance that <paramref name="meters"/> reaches, at least 60 ft.</summary>
    public static Distance RoundDown(float meters)
    {
        foreach (var distance in Descending)
            if (meters >= distance.ToValue())
                return distance;
        return Distance.Distance60Ft;
    }

    public static Distance RoundUp(float meters) => RoundDown(meters + 0.1f);

    public static string GetSpriteName(this Distance distance) => distance.ToString().ToLowerInvariant();

    /// <summary>Returns the three intermediate distances at which a race over this distance is timed.</summary>
    public static Distance[] GetSubDistancesByDistance(Distance distance) => distance switch
    {
        Distance.Distance1 => [Distance.Distance60Ft, Distance.Distance14, Distance.Distance12],
        Distance.Distance12 => [Distance.Distance60Ft, Distance.Distance18, Distance.Distance14],
        Distance.Distance14 => [Distance.Distance60Ft, Distance.Distance330Ft, Distance.Distance18],
        _ => [Distance.Distance60Ft, Distance.Distance165Ft, Distance.Distance330Ft],
    };
}
