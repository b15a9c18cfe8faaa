using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CampaignChaptersScreenPresenter : Presenter<CampaignChaptersScreenModel>
{
    private string? _class;

    public void Setup(CampaignClassBalance selectedClass)
    {
        _class = selectedClass.Name;
        UpdateModel();
    }

    /// <summary>Without a class that of the next race.</summary>
    public override Task UpdateModel()
    {
        if (Services.User.GameContext is not { } player) return Task.CompletedTask;
        var road = CampaignRoad.OfPlayer;
        var selected = Array.Find(player.GameBalance.CampaignClasses, campaign => campaign.Name == _class) ?? road.NextRace?.CampaignChapter.CampaignClass;
        Model.CurrentlySelectedClass = selected;
        Model.Chapters = selected is null ? [] : road.GetChapters(selected);
        Model.ProgressPercent = selected is null ? 0 : road.GetPercent(selected);
        return Task.CompletedTask;
    }

    public void OnSelect(CampaignChapterTileModel tile, RawImage picture)
    {
        if (tile.Locked) InfoPopup.Open("lbl_completechapterfirst");
        else CampaignRacesScreen.Open(tile.Balance, picture).Forget();
    }
}
