using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.Simulation;

/// <summary>Whether players reach their own profiles, and nobody else's.</summary>
internal static class Homes
{
    public static IEnumerable<string> FindStrays(Evening run) => run.Town.Players.SelectMany(static player => player.Strays);

    /// <summary>Of two devices of one player, the one that was left must say that the game continues elsewhere.</summary>
    public static IEnumerable<string> FindUntold(Evening run)
    {
        foreach (var player in run.Town.Players)
        {
            if (player.Other is not { IsRunning: true } other) continue;
            bool IsTold() => other.Told.Count > 0; // also by another message that has ended the game there
            if (other.Game == player.Id && !run.Town.RunUntil(IsTold, 5))
            {
                // A restarted server has notified nobody yet; the player's next command makes it do so.
                if (run.Town.Harm.IsRecent) run.Wait(player.Stir(), $"{player} executes a command");
                if (!run.Town.RunUntil(IsTold, 60)) yield return $"{player} plays on another device, and the game on the first one says nothing";
            }
            other.Stop();
        }
    }

    public static IEnumerable<string> FindSpies(Evening run)
    {
        var world = run.Town;
        foreach (var player in world.Players)
            foreach (var other in world.Players.Where(other => other != player))
            {
                var query = new AggregateLoadQuery<GameAggregate> { AggregateAddress = player.Id };
                var answer = world.Core.Call(BackEndFunction.Aggregate, new CallContext { Client = other.Line.Client }, Encoding.UTF8.GetBytes(Serializer.SerializeToJson(query)));
                if (answer.FunctionError != FunctionAnswer.Refused) yield return $"{other} can read {player}'s game";
            }
    }
}
