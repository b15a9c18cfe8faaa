namespace QVX.Cloud.Shared.Extensions;

public static class DateTimeExtensions
{
    /// <summary>Whether the date is the one that stands for "never". Its kind does not matter.</summary>
    public static bool IsUnixEpoch(this DateTime dateTime) => dateTime.Ticks == DateTime.UnixEpoch.Ticks;
}

public static class TimeSpanExtensions
{
    /// <summary>
    /// Cuts off parts of a tick. Not an extension method: <see cref="TimeSpan.Multiply(double)"/>, which rounds,
    /// would be called in its place.
    /// </summary>
    public static TimeSpan Multiply(TimeSpan multiplicand, double multiplier) =>
        new((long)(multiplicand.Ticks * multiplier));
}
