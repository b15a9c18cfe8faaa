using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.Tutorial;
using SerializationData.Balance.Impl.Campaign;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class CampaignRacesScreenPresenter : Presenter<CampaignRacesScreenModel>
{
    private string? _chapter, _race;

    /// <param name="selectedRace">Without one the next is chosen.</param>
    public void Setup(CampaignChapterBalance selectedChapter, CampaignRaceBalance? selectedRace = null)
    {
        (_chapter, _race, Model.JustOpened) = (selectedChapter.Name, selectedRace?.Name, true);
        UpdateModel();
    }

    /// <summary>Without a chapter that of the next race. What was chosen stays chosen.</summary>
    public override Task UpdateModel()
    {
        if (Services.User.GameContext is not { } player) return Task.CompletedTask;
        var road = CampaignRoad.OfPlayer;
        var chapter = Array.Find(player.GameBalance.CampaignRaces, race => race.CampaignChapter.Name == _chapter)?.CampaignChapter ?? road.NextRace?.CampaignChapter;
        Model.CurrentlySelectedChapter = chapter;
        if (chapter is null) return Task.CompletedTask;

        Model.Offset = road.GetChapters(chapter.CampaignClass).First(tile => tile.Balance == chapter).Offset;
        Model.ProgressPercent = road.GetPercent(chapter);
        Model.Races = road.GetRaces(chapter);
        Model.CurrentlySelectedRace = Model.Races.FirstOrDefault(tile => tile.Balance.Name == _race)?.Balance ?? road.GetDefaultRace(chapter);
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
            OnClickRace(tile.Balance); // a second press means it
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
            if (Services.User.CurrentCar is not { } car || !UIRaceHelper.CanStartRaceForCar(car.State) || !TryChoose(raceToPlay)) return;
            var mode = Array.Find(Services.Balance.RaceModes, static mode => mode.Mode == RaceMode.Campaign)!;
            await Services.Races.RunRace(mode, raceToPlay);
        }
        finally
        {
            SetStarting(false);
        }
    }

    /// <summary>Without the rules' yes the race's end would count for the race that was chosen before.</summary>
    private static bool TryChoose(CampaignRaceBalance race)
    {
        var choice = Services.User.Execute(new StartCampaignRaceCommand(new CampaignRace(race)));
        choice.Forget();
        if (choice.IsFaulted) InfoPopup.Open("lbl_choosecartoplay", race.CampaignChapter.CampaignClass.AllowedCarClass.TitleId);
        return !choice.IsFaulted;
    }

    private void SetStarting(bool isStarting)
    {
        Model.IsStarting = isStarting;
        // The race has taken the screens along.
        if (Screens.IsInStack<CampaignRacesScreen>()) CampaignRacesScreen.Screen.StartRepaintAsync();
    }
}
