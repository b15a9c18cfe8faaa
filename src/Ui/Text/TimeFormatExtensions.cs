using System.Globalization;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Formats durations with their two largest units: days and hours, hours and minutes, or minutes and seconds.</summary>
public static class TimeFormatExtensions
{
    // Only minutes and seconds have leading zeros, as on a clock.
    private const string Days = "{0:%d}", Hours = "{0:%h}", MinutesOfHour = "{0:%m}", Minutes = "{0:mm}", Seconds = "{0:ss}";

    // The localized texts position the two numbers. Looked up on each use, so that they follow language changes.
    public static string DHoursFormat => Locales.Localize(LocalizationKey.TimeFormatDHours, Days, Hours);
    public static string HMinFormat => Locales.Localize(LocalizationKey.TimeFormatHMin, Hours, MinutesOfHour);
    public static string MSecFormat => Locales.Localize(LocalizationKey.TimeFormatMSec, Minutes, Seconds);

    /// <param name="format">Format string with {0} for the time. Null or empty uses the two largest units.</param>
    public static string Format(this TimeSpan time, string? format = null) =>
        string.Format(CultureInfo.CurrentCulture, string.IsNullOrEmpty(format) ? FormatFor(time) : format, time);

    /// <summary>Returns the format with the two largest units of a duration, to use it within a longer text.</summary>
    public static string FormatFor(TimeSpan time) =>
        time >= TimeSpan.FromDays(1) ? DHoursFormat : time >= TimeSpan.FromHours(1) ? HMinFormat : MSecFormat;
}
