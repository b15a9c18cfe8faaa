using System.Globalization;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How long something still takes, in two numbers: days and hours, hours and minutes, or minutes and seconds.</summary>
public static class TimeFormatExtensions
{
    // Nobody says "04 days"; only a clock has zeros in front.
    private const string Days = "{0:%d}", Hours = "{0:%h}", MinutesOfHour = "{0:%m}", Minutes = "{0:mm}", Seconds = "{0:ss}";

    // Texts of the chosen language place the two numbers; asked for each time, they follow a change of language.
    public static string DHoursFormat => Locales.Localize(LocalizationKey.TimeFormatDHours, Days, Hours);
    public static string HMinFormat => Locales.Localize(LocalizationKey.TimeFormatHMin, Hours, MinutesOfHour);
    public static string MSecFormat => Locales.Localize(LocalizationKey.TimeFormatMSec, Minutes, Seconds);

    /// <param name="format">With the time in the place of {0}; without one the usual two numbers.</param>
    public static string Format(this TimeSpan time, string? format = null)
    {
        if (string.IsNullOrEmpty(format))
            format = time >= TimeSpan.FromDays(1) ? DHoursFormat : time >= TimeSpan.FromHours(1) ? HMinFormat : MSecFormat;
        return string.Format(CultureInfo.CurrentCulture, format, time);
    }
}
