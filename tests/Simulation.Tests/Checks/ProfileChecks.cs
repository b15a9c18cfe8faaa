using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.Simulation;

/// <summary>Whether players reach their own profiles, and nobody else's.</summary>
internal static class ProfileChecks
{
    public static IEnumerable<string> FindWrongSignIns(SimulationRun run) => run.World.Players.SelectMany(static player => player.WrongSignIns);

    /// <summary>Of two devices of one player, the one that was left must say that the game continues elsewhere.</summary>
    public static IEnumerable<string> FindUnnotifiedDevices(SimulationRun run)
    {
        foreach (var player in run.World.Players)
        {
            if (player.OtherDevice is not { IsRunning: true } other) continue;
            bool IsTold() => other.FatalErrors.Count > 0; // also by another message that has ended the game there
            if (other.Game == player.Id && !run.World.RunUntil(IsTold, 5))
            {
                // A restarted server has notified nobody yet; the player's next command makes it do so.
                if (run.World.Faults.HadFaultRecently) run.Wait(player.SendDummyCommand(), $"{player} executes a command");
                if (!run.World.RunUntil(IsTold, 60)) yield return $"{player} plays on another device, and the game on the first one says nothing";
            }
            other.Stop();
        }
    }

    public static IEnumerable<string> FindForeignReaders(SimulationRun run)
    {
        var world = run.World;
        foreach (var player in world.Players)
            foreach (var other in world.Players.Where(other => other != player))
            {
                var query = new AggregateLoadQuery<GameAggregate> { AggregateAddress = player.Id };
                var answer = world.Core.Call(BackEndFunction.Aggregate, new CallContext { Client = other.Line.Client }, Encoding.UTF8.GetBytes(Serializer.SerializeToJson(query)));
                if (answer.FunctionError != FunctionAnswer.Refused) yield return $"{other} can read {player}'s game";
            }
    }
}
