using SerializationData.Balance.Impl.Campaign;

namespace QVX.UI;

public sealed record CampaignClassTileModel
{
    public required CampaignClassBalance Balance { get; init; }
    public bool Locked { get; init; }

    /// <summary>Whether its races only come with a later version.</summary>
    public bool NotAvailable { get; init; }
    public int RacesWon { get; init; }
    public int RacesCount { get; init; }
}
