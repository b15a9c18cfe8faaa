namespace QVX.UI;

/// <summary>Converts dates to whole seconds since 1970, as stored in preferences and messages.</summary>
public static class DateUtils
{
    /// <summary>Ignores the date's time zone.</summary>
    public static int ToUnixTimestamp(DateTime date) => (int)(date - DateTime.UnixEpoch).TotalSeconds;

    public static DateTime FromUnixTimestamp(int timestamp) => DateTime.UnixEpoch.AddSeconds(timestamp);
}
