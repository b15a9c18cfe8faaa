using QVX.Cloud.Shared.Aggregate.Events;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>The betting before a duel, as one of the two players takes part in it.</summary>
public interface IPvpDuelsData
{
    /// <summary>Waits for an earlier match end.</summary>
    void SetMatchId(string matchId);

    /// <summary>Bets, calls, raises; less than what is pending ends the betting. The answer may say that the bet was refused.</summary>
    Task<PvpStakesStatusEvent> MakeStake(ItemAmount stake);

    /// <summary>Completes when it is the player's turn, or the match has failed.</summary>
    Task<PvpStakesStatusEvent> WaitForMyTurn();
}

public static partial class Services
{
    public static IPvpDuelsData Duels => GetOrTwin<IPvpDuelsData, PvpDuelsData>();
}
