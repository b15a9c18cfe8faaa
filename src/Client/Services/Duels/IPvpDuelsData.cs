using QVX.Cloud.Shared.Aggregate.Events;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>The betting before a duel, from one player's side.</summary>
public interface IPvpDuelsData
{
    /// <summary>Selects the match to bet in. Pending waits for an earlier match are cancelled.</summary>
    void SetMatchId(string matchId);

    /// <summary>Bets, calls or raises; a stake below the pending one ends the betting. The result may say that the bet was refused.</summary>
    Task<PvpStakesStatusEvent> MakeStake(ItemAmount stake);

    /// <summary>Completes when it is the player's turn, or the match has failed.</summary>
    Task<PvpStakesStatusEvent> WaitForMyTurn();
}

public static partial class Services
{
    public static IPvpDuelsData Duels => GetOrCreate<IPvpDuelsData, PvpDuelsData>();
}
