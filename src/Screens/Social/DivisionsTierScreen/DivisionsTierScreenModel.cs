using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.UI;

public sealed class DivisionsTierScreenModel
{
    public DivisionSeasonBalance? DivisionSeasonBalance { get; set; }
    public IReadOnlyList<CampaignClassTileModel> Classes { get; set; } = [];

    /// <summary>When the running season ends, by the back end's clock.</summary>
    public DateTime? SeasonEnd { get; set; }
    public int SeasonNumber { get; set; }
}
