using QVX.Cloud.Shared.Data;

namespace QVX.BackEnd;

/// <summary>Runs duels on race servers.</summary>
public interface IRaceHost
{
    /// <summary>Starts a server for one duel.</summary>
    /// <param name="ended">Called once, on any thread.</param>
    /// <exception cref="Exception">There is no server to be had; the duel is called off.</exception>
    RaceAddress Start(DuelRace race, Action<DuelOutcome> ended);
}

/// <param name="Keys">What each player opens the server with, by player id.</param>
public sealed record RaceAddress(string Ip, int Port, IReadOnlyDictionary<string, string> Keys);

/// <summary>A driver's seat in a duel.</summary>
/// <param name="Car">A copy of the car as it is when the race begins.</param>
/// <param name="Skill">Of a driver of the city, 0 to 1; null for a player.</param>
public sealed record DuelSeat(string PlayerId, CarStateObject Car, double? Skill);

/// <param name="Distance">Metres.</param>
public sealed record DuelRace(string MatchId, IReadOnlyList<DuelSeat> Seats, float Distance, bool IsWet, bool HasBurnout);

/// <summary>How a duel ended.</summary>
/// <param name="Result">Null when nobody came: the duel is called off.</param>
public sealed record DuelOutcome(string MatchId, RaceResult? Result);
