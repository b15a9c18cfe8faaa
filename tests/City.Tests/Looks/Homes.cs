using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX.Evenings;

/// <summary>Whose game is whose.</summary>
internal static class Homes
{
    public static IEnumerable<string> FindStrays(Evening evening) => evening.Town.Players.SelectMany(static player => player.Strays);

    /// <summary>Of two machines of one player, the one that he has left says so.</summary>
    public static IEnumerable<string> FindUntold(Evening evening)
    {
        foreach (var player in evening.Town.Players)
        {
            if (player.Other is not { IsRunning: true } other) continue;
            bool IsTold() => other.Told.Count > 0; // also of something else that has ended his game there
            if (other.Game == player.Id && !evening.Town.RunUntil(IsTold, 5))
            {
                // A server that began anew has told nobody; what he does next tells it.
                if (evening.Town.Harm.IsRecent) evening.Wait(player.Stir(), $"{player} executes a command");
                if (!evening.Town.RunUntil(IsTold, 60)) yield return $"{player} plays elsewhere, and his other game says nothing";
            }
            other.Stop();
        }
    }

    public static IEnumerable<string> FindSpies(Evening evening)
    {
        var town = evening.Town;
        foreach (var player in town.Players)
            foreach (var other in town.Players.Where(other => other != player))
            {
                var query = new AggregateLoadQuery<GameAggregate> { AggregateAddress = player.Id };
                var answer = town.Core.Call(BackEndFunction.Aggregate, new CallContext { Client = other.Line.Client }, Encoding.UTF8.GetBytes(Serializer.SerializeToJson(query)));
                if (answer.FunctionError != FunctionAnswer.Refused) yield return $"{other} can read {player}'s game";
            }
    }
}
