using SerializationData.Balance.Impl.Campaign;

namespace QVX.UI;

public sealed record CampaignRaceTileModel
{
    public required CampaignRaceBalance Balance { get; init; }
    public bool Locked { get; init; }
    public bool Passed { get; init; }
}
