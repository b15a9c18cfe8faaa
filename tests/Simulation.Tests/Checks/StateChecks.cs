using System.Text;
using System.Text.RegularExpressions;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.Simulation;

internal static partial class StateChecks
{
    /// <summary>Compares the state of all players who did something or were affected.</summary>
    public static IEnumerable<string> Compare(SimulationRun run) => run.World.Players
        .Where(player => (run.Ledger.Changed.Contains(player) || run.Actions.Any(action => action.Player == player)) && !player.IsPaused)
        .Select(player => Compare(run, player)).OfType<string>();

    /// <summary>A client's clock is behind by the time that the last answer took.</summary>
    public static IEnumerable<string> CompareClocks(SimulationRun run) => run.World.Players
        .Where(player => !run.World.RunUntil(() => player.IsPaused || GetDelay(run, player).Duration() < IBackEndLink.DefaultTimeLimit, 10)).Select(player => $"{player}'s clock is {GetDelay(run, player)} behind");

    private static TimeSpan GetDelay(SimulationRun run, Player player) => run.World.Core.Now - player.Do(Services.GetTime);

    private static string? Compare(SimulationRun run, Player player)
    {
        run.World.RunUntil(() => player.Line.CanReceiveEvents, 10); // the query below makes a restarted back end settle what it had left unfinished, and tell the client
        if (FindDifference(run.World, player) is null) return null;
        run.World.Run(3); // an event may still be on its way
        for (var waits = 0; FindDifference(run.World, player) is { } difference; waits++)
        {
            if (waits == 10) return $"{player}: {difference}";
            run.World.Run(10, frame: 1); // an event that was lost is sent again after half a minute; a duel may end, and over twenty missions be reported one after the other
        }
        return null;
    }

    private static string? FindDifference(SimulatedWorld world, Player player)
    {
        var query = new AggregateLoadQuery<GameAggregate> { AggregateAddress = player.Id };
        var answer = world.Core.Call(BackEndFunction.Aggregate, new CallContext { Client = world.Core.Owner }, Encoding.UTF8.GetBytes(Serializer.SerializeToJson(query)));
        var stored = Serialize(Serializer.DeserializeFromJson<AggregateStateSnapshot>(Encoding.UTF8.GetString(answer.Payload))!.State);
        var shown = player.Do(static () => Serialize(Services.User.Game.StateSnapshot));
        if (stored == shown) return null;
        var (first, second) = (stored.Split('\n'), shown.Split('\n'));
        var line = Enumerable.Range(0, Math.Min(first.Length, second.Length)).FirstOrDefault(i => first[i] != second[i]);
        return $"the back end has {GetContext(first, line)}, the client {GetContext(second, line)}";
    }

    private static string GetContext(string[] lines, int at) => string.Join(' ', lines.Skip(Math.Max(0, at - 3)).Take(6).Select(static line => line.Trim()));

    /// <summary>Serialises a state without its times: client and back end each read their own clock, and may already have dropped a job's end.</summary>
    public static string Serialize(object? state) => Ticks().Replace(Serializer.SerializeToJson(state), "a time").Replace(",", ",\n");

    [GeneratedRegex(@"\b\d{18}\b|(?<=""_timeUpdate"":)0\b")]
    private static partial Regex Ticks();
}
