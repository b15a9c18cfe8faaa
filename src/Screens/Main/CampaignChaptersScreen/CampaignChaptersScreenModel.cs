using SerializationData.Balance.Impl.Campaign;

namespace QVX.UI;

public sealed class CampaignChaptersScreenModel
{
    public IReadOnlyList<CampaignChapterTileModel> Chapters { get; set; } = [];
    public CampaignClassBalance? CurrentlySelectedClass { get; set; }
    public float ProgressPercent { get; set; }
}
