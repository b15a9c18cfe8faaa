using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.Serialization;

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

/// <summary>A place in a duel.</summary>
/// <param name="Upgrades">Of the car as it is when the race begins.</param>
/// <param name="IsDriver">Somebody of the city: the server drives.</param>
/// <param name="RandState">What a driver's car was drawn from; clients draw the same.</param>
public sealed record DuelSeat(string PlayerId, string CarObjectId, string CarAsset, RaceCarUpgradeParams Upgrades, bool IsDriver, ulong RandState);

/// <param name="Distance">Metres.</param>
public sealed record DuelRace(string MatchId, IReadOnlyList<DuelSeat> Seats, float Distance, bool IsWet, bool HasBurnout);

/// <summary>How a duel ended.</summary>
/// <param name="Result">Null when nobody came: the duel is called off.</param>
[Record(StoredRecord.Module)]
public sealed record DuelOutcome(string MatchId, RaceResult? Result);
