using System.Text;
using System.Text.RegularExpressions;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.Evenings;

internal static partial class Copies
{
    /// <summary>Of all to whom something has happened.</summary>
    public static IEnumerable<string> Compare(Evening evening) => evening.Town.Players
        .Where(player => (evening.Ledger.Changed.Contains(player) || evening.Deeds.Any(deed => deed.Player == player)) && !player.IsPaused)
        .Select(player => Compare(evening, player)).OfType<string>();

    private static string? Compare(Evening evening, Player player)
    {
        evening.Town.RunUntil(() => player.Line.IsHeard, 10); // to look at him also settles what the back end's end has cut off, and tells him
        if (Differ(evening.Town, player) is null) return null;
        evening.Town.Run(3); // an event may still be on its way
        if (Differ(evening.Town, player) is null) return null;
        // Whoever has missed the last event hears of it with the next answer.
        evening.Wait(player.Stir(), $"{player} executes a command");
        evening.Town.Run(3);
        return Differ(evening.Town, player) is { } difference ? $"{player}: {difference}" : null;
    }

    private static string? Differ(Town town, Player player)
    {
        var query = new AggregateLoadQuery<GameAggregate> { AggregateAddress = player.Id };
        var answer = town.Core.Call(BackEndFunction.Aggregate, new CallContext { Client = town.Core.Owner }, Encoding.UTF8.GetBytes(Serializer.SerializeToJson(query)));
        var stored = Write(Serializer.DeserializeFromJson<AggregateStateSnapshot>(Encoding.UTF8.GetString(answer.Payload))!.State);
        var own = player.Do(static () => Write(Services.User.Game.StateSnapshot));
        if (stored == own) return null;
        var (first, second) = (stored.Split('\n'), own.Split('\n'));
        var line = Enumerable.Range(0, Math.Min(first.Length, second.Length)).FirstOrDefault(i => first[i] != second[i]);
        return $"the back end has {Around(first, line)}, his game {Around(second, line)}";
    }

    private static string Around(string[] lines, int at) => string.Join(' ', lines.Skip(Math.Max(0, at - 3)).Take(6).Select(static line => line.Trim()));

    /// <summary>Without times: each side has looked at its own, and may have forgotten when a job has ended.</summary>
    public static string Write(object? state) => Ticks().Replace(Serializer.SerializeToJson(state), "a time").Replace(",", ",\n");

    [GeneratedRegex(@"\b\d{18}\b|(?<=""_timeUpdate"":)0\b")]
    private static partial Regex Ticks();
}
