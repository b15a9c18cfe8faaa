using QVX.SerializationData.Balance.Impl;
using QVX.Tutorial;
using SerializationData.Balance.Impl.Campaign;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class CampaignRacesScreenPresenter : Presenter<CampaignRacesScreenModel>
{
    private string? _chapter, _race;

    /// <param name="selectedRace">Null to select the next race.</param>
    public void Setup(CampaignChapterBalance selectedChapter, CampaignRaceBalance? selectedRace = null)
    {
        (_chapter, _race, Model.JustOpened) = (selectedChapter.Name, selectedRace?.Name, true);
        UpdateModel();
    }

    /// <summary>Uses the chapter of the next race if none was chosen. Keeps the selected race.</summary>
    public override Task UpdateModel()
    {
        if (Services.User.GameContext is not { } player) return Task.CompletedTask;
        var overview = CampaignOverview.OfPlayer;
        var chapter = Array.Find(player.GameBalance.CampaignRaces, race => race.CampaignChapter.Name == _chapter)?.CampaignChapter ?? overview.NextRace?.CampaignChapter;
        Model.CurrentlySelectedChapter = chapter;
        if (chapter is null) return Task.CompletedTask;

        Model.Offset = overview.GetChapters(chapter.CampaignClass).First(tile => tile.Balance == chapter).Offset;
        Model.ProgressPercent = overview.GetPercent(chapter);
        Model.Races = overview.GetRaces(chapter);
        Model.CurrentlySelectedRace = Model.Races.FirstOrDefault(tile => tile.Balance.Name == _race)?.Balance ?? overview.GetDefaultRace(chapter);
        _race = Model.CurrentlySelectedRace?.Name;
        return Task.CompletedTask;
    }

    public void OnSelect(CampaignRaceTileModel tile)
    {
        if (tile.Locked)
        {
            InfoPopup.Open("lbl_completeracefirst");
            return;
        }
        if (_race == tile.Balance.Name)
        {
            OnClickRace(tile.Balance); // a second press starts it
            return;
        }
        _race = tile.Balance.Name;
        CampaignRacesScreen.Screen.RepaintNow();
    }

    public void OnClickRace(CampaignRaceBalance raceToPlay) => Start(raceToPlay).Forget();

    private async Task Start(CampaignRaceBalance raceToPlay)
    {
        if (Model.IsStarting) return;
        SetStarting(true);
        try
        {
            await Services.Tutorial.RunStep(CustomTriggerId.CampaignRaceStart);
            if (Services.User.CurrentCar is not { } car || !UIRaceHelper.CanStartRaceForCar(car.State)) return;
            var carClass = raceToPlay.CampaignChapter.CampaignClass.AllowedCarClass;
            if (CampaignClassesScreenPresenter.IsDriven(carClass)) await Services.Races.RunRace(Array.Find(Services.Balance.RaceModes, static mode => mode.Mode == RaceMode.Campaign)!, raceToPlay);
            else CampaignClassesScreenPresenter.AskForCar(carClass);
        }
        finally
        {
            SetStarting(false);
        }
    }

    private void SetStarting(bool isStarting)
    {
        Model.IsStarting = isStarting;
        // Starting a race may have removed the screens.
        if (Screens.IsInStack<CampaignRacesScreen>()) CampaignRacesScreen.Screen.StartRepaintAsync();
    }
}
