namespace QVX.Evenings;

internal static class Errors
{
    /// <summary>What went wrong may be told of later, when whoever waited has given up.</summary>
    private static readonly TimeSpan Aftermath = TimeSpan.FromSeconds(150);

    public static IEnumerable<string> Read(Evening evening)
    {
        foreach (var player in evening.Town.Players)
        {
            var errors = player.Errors.ToArray();
            player.Errors.Clear();
            if (evening.Town.Time - evening.Town.Harm.Last > Aftermath)
                foreach (var error in errors.Where(static error => !IsOutOfDate(error))) yield return $"{player}: {error.Split('\n')[0]}";
        }
    }

    /// <summary>The shop had something else by the time that the order came. The player reads it, too.</summary>
    private static bool IsOutOfDate(string error) => error.Contains("Shop order error") && error.EndsWith(" now.", StringComparison.Ordinal);
}
