using SerializationData.Balance.Impl.Campaign;

namespace QVX.UI;

public sealed class CampaignRacesScreenModel
{
    public CampaignChapterBalance? CurrentlySelectedChapter { get; set; }

    /// <summary>Where the chapter's part of the class's picture begins, as a share of the width.</summary>
    public float Offset { get; set; }
    public float ProgressPercent { get; set; }
    public IReadOnlyList<CampaignRaceTileModel> Races { get; set; } = [];
    public CampaignRaceBalance? CurrentlySelectedRace { get; set; }

    /// <summary>The list still has to come to the chosen race.</summary>
    public bool JustOpened { get; set; }

    /// <summary>A race is on its way: no second one may begin.</summary>
    public bool IsStarting { get; set; }

    public CampaignRaceTileModel? SelectedTile => Races.FirstOrDefault(tile => tile.Balance == CurrentlySelectedRace);
}
