namespace QVX.Simulation;

internal static class Errors
{
    public static IEnumerable<string> Read(Evening run)
    {
        foreach (var player in run.Town.Players)
        {
            var errors = player.Errors.ToArray();
            player.Errors.Clear();
            if (!run.Town.Harm.IsRecent)
                foreach (var error in errors.Where(static error => !IsOutOfDate(error))) yield return $"{player}: {error.Split('\n')[0]}";
        }
    }

    /// <summary>On his pages.</summary>
    public static IEnumerable<string> FindUnexplained(Evening run) => run.IsHarmed ? []
        : run.Deeds.SelectMany(static action => action.Unexplained.Select(refusal => $"{action}, and reads nothing of it: {refusal}"));

    /// <summary>An error without a word for him, or with one that only a programmer understands.</summary>
    public static IEnumerable<string> FindMute(Evening run) => run.Deeds
        .Where(static action => action.Task.Exception?.InnerException is { } error && (error.Message.Length == 0 || error is NullReferenceException or ArgumentException or KeyNotFoundException or InvalidCastException))
        .Select(static action => $"{action}: {action.Task.Exception!.InnerException}");

    /// <summary>The shop had something else by the time that the order came. The player reads it, too.</summary>
    private static bool IsOutOfDate(string error) => error.Contains("Shop order error") && error.EndsWith(" now.", StringComparison.Ordinal);
}
