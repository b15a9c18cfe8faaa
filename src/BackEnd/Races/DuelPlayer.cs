using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>A participant in a duel: a player or an AI driver.</summary>
internal sealed class DuelPlayer
{
    public required OpponentMatchingDetails Details { get; init; }
    public required DuelSeat Seat { get; init; }

    /// <summary>The AI driver; null for a player.</summary>
    public Driver? Driver { get; init; }

    /// <summary>What the participant can stake.</summary>
    public required ItemArray Purse { get; init; }

    /// <summary>The number of the last event of the duel that was sent to the player.</summary>
    public long LastEventNumber { get; set; }

    /// <summary>Whether the player's client has shown that it knows of the duel.</summary>
    public bool KnowsOfDuel { get; set; }

    public string Id => Seat.PlayerId;
}
