using SerializationData.Balance.Impl.Campaign;

namespace QVX.UI;

public sealed record CampaignChapterTileModel
{
    public required CampaignChapterBalance Balance { get; init; }
    public bool Locked { get; init; }
    public bool Passed { get; init; }
    public float ProgressPercent { get; init; }

    /// <summary>Where its part of the class's picture begins, as a share of the width.</summary>
    public float Offset { get; init; }
}
