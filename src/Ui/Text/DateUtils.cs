namespace QVX.UI;

/// <summary>Dates as whole seconds since 1970, as preferences and messages keep them.</summary>
public static class DateUtils
{
    /// <summary>The date counts as it stands, whatever zone it is of.</summary>
    public static int ToUnixTimestamp(DateTime date) => (int)(date - DateTime.UnixEpoch).TotalSeconds;

    public static DateTime FromUnixTimestamp(int timestamp) => DateTime.UnixEpoch.AddSeconds(timestamp);
}
