namespace QVX.UI;

/// <summary>Formats the duration of a job, as shown before it begins: 1m 2s.</summary>
internal static class JobTime
{
    /// <summary>Returns the units that are not zero, down to seconds.</summary>
    public static string Format(TimeSpan time)
    {
        var seconds = (long)Math.Ceiling(time.TotalSeconds);
        if (seconds < 1) return "lbl_timer_sec".Localize(0);
        string[] units = [Unit(seconds / 3600, "lbl_timer_hour"), Unit(seconds / 60 % 60, "lbl_timer_min"), Unit(seconds % 60, "lbl_timer_sec")];
        return string.Join(' ', units.Where(unit => unit.Length > 0));

        static string Unit(long count, string key) => count == 0 ? "" : key.Localize(count);
    }
}
