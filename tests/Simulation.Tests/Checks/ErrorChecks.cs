namespace QVX.Simulation;

internal static class ErrorChecks
{
    public static IEnumerable<string> FindLogged(SimulationRun run)
    {
        foreach (var player in run.World.Players)
        {
            var errors = player.Errors.ToArray();
            player.Errors.Clear();
            if (!run.World.Faults.HadFaultRecently)
                foreach (var error in errors.Where(static error => !IsOutOfDate(error))) yield return $"{player}: {error.Split('\n')[0]}";
        }
    }

    /// <summary>Returns refused calls that no page explained to the player.</summary>
    public static IEnumerable<string> FindUnexplained(SimulationRun run) => run.HadFaults ? []
        : run.Actions.SelectMany(static action => action.UnexplainedRefusals.Select(refusal => $"{action}, and no page mentions: {refusal}"));

    /// <summary>Returns errors without a message, or with one that only a programmer understands.</summary>
    public static IEnumerable<string> FindUnreadable(SimulationRun run) => run.Actions
        .Where(static action => action.Task.Exception?.InnerException is { } error && (error.Message.Length == 0 || error is NullReferenceException or ArgumentException or KeyNotFoundException or InvalidCastException))
        .Select(static action => $"{action}: {action.Task.Exception!.InnerException}");

    /// <summary>Whether the shop had changed by the time that the order arrived. The player is told so.</summary>
    private static bool IsOutOfDate(string error) => error.Contains("Shop order error") && error.EndsWith(" now.", StringComparison.Ordinal);
}
