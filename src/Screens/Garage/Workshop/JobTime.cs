namespace QVX.UI;

/// <summary>How long a job takes, as it is told before it begins: 1m 2s.</summary>
internal static class JobTime
{
    /// <summary>The units that it has, down to seconds.</summary>
    public static string Format(TimeSpan time)
    {
        var seconds = (long)Math.Ceiling(time.TotalSeconds);
        if (seconds < 1) return "0s";
        string[] units = [Unit(seconds / 3600, 'h'), Unit(seconds / 60 % 60, 'm'), Unit(seconds % 60, 's')];
        return string.Join(' ', units.Where(unit => unit.Length > 0));

        static string Unit(long count, char unit) => count == 0 ? "" : $"{count}{unit}";
    }
}
