namespace QVX.Cloud.Shared.Extensions;

public static class DateTimeExtensions
{
    /// <summary>Whether the date is the Unix epoch, which stands for "never". Its <see cref="DateTime.Kind"/> does not matter.</summary>
    public static bool IsUnixEpoch(this DateTime dateTime) => dateTime.Ticks == DateTime.UnixEpoch.Ticks;
}

public static class TimeSpanExtensions
{
    /// <summary>
    /// Multiplies and truncates to whole ticks. Not an extension method, because
    /// <see cref="TimeSpan.Multiply(double)"/>, which rounds, would take precedence.
    /// </summary>
    public static TimeSpan Multiply(TimeSpan multiplicand, double multiplier) =>
        new((long)(multiplicand.Ticks * multiplier));
}
