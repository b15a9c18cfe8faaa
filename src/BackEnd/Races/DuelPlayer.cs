using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>One of the two in a duel.</summary>
internal sealed class DuelPlayer
{
    public required OpponentMatchingDetails Details { get; init; }
    public required DuelSeat Seat { get; init; }

    /// <summary>Of the city; null for a player.</summary>
    public Driver? Driver { get; init; }

    /// <summary>What he can stake.</summary>
    public required ItemArray Purse { get; init; }

    /// <summary>The number of the last event of the duel that he was told.</summary>
    public long Told { get; set; }

    /// <summary>His game knows of the duel.</summary>
    public bool HasHeard { get; set; }

    public string Id => Seat.PlayerId;
}
