using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.Serialization;

namespace QVX.BackEnd;

/// <summary>Runs duels on race servers.</summary>
public interface IRaceHost
{
    /// <summary>Starts a server for one duel.</summary>
    /// <param name="ended">Called once, on any thread.</param>
    /// <exception cref="Exception">No server is available; the duel is cancelled.</exception>
    RaceAddress Start(DuelRace race, Action<DuelOutcome> ended);
}

/// <param name="Keys">The secret with which each player joins the server, by player id.</param>
public sealed record RaceAddress(string Ip, int Port, IReadOnlyDictionary<string, string> Keys);

/// <summary>A participant in a duel's race, and their car.</summary>
/// <param name="Upgrades">The car's upgrades when the race begins.</param>
/// <param name="IsDriver">Whether it is an AI driver, whose car the server drives.</param>
/// <param name="RandState">The seed from which an AI driver's car was generated; clients generate the same car from it.</param>
public sealed record DuelSeat(string PlayerId, string CarObjectId, string CarAsset, RaceCarUpgradeParams Upgrades, bool IsDriver, ulong RandState);

/// <param name="Distance">Metres.</param>
public sealed record DuelRace(string MatchId, IReadOnlyList<DuelSeat> Seats, float Distance, bool IsWet, bool HasBurnout);

/// <summary>How a duel ended.</summary>
/// <param name="Result">Null when there is no winner: the duel is cancelled.</param>
[Record(StoredRecord.Module)]
public sealed record DuelOutcome(string MatchId, RaceResult? Result);
