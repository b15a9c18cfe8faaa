using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the races of a chapter and the details of the selected one. The next race is selected at first, so that it is one press away.</summary>
public sealed class CampaignRacesScreen : ScreenPresenter<CampaignRacesScreen, CampaignRacesScreenModel, CampaignRacesScreenView, CampaignRacesScreenPresenter>
{
    /// <param name="picture">The picture on the chapter's tile, which grows to the whole street.</param>
    public static Task Open(CampaignChapterBalance selectedChapter, RawImage? picture = null)
    {
        GetPresenter().Setup(selectedChapter);
        if (picture is not null) Screen.View!.Street.GrowFrom(picture);
        return Open();
    }

    protected override bool WaitsForPictures => true;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.Details.Race);
    }

    [Address("Screens/CampaignRacesScreen")]
    private static SceneObject Template() => new CampaignRacesScreen().Build(new CampaignRacesScreenView());
}

public sealed class CampaignRacesScreenModel
{
    public CampaignChapterBalance? CurrentlySelectedChapter { get; set; }

    /// <summary>Where the chapter's part of the class's picture begins, as a share of the width.</summary>
    public float Offset { get; set; }
    public float ProgressPercent { get; set; }
    public IReadOnlyList<CampaignRaceTileModel> Races { get; set; } = [];
    public CampaignRaceBalance? CurrentlySelectedRace { get; set; }

    /// <summary>Whether the list still has to scroll to the selected race.</summary>
    public bool JustOpened { get; set; }

    /// <summary>Whether a race is starting; no second one may start meanwhile.</summary>
    public bool IsStarting { get; set; }

    public CampaignRaceTileModel? SelectedTile => Races.FirstOrDefault(tile => tile.Balance == CurrentlySelectedRace);
}
