using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

public sealed class RaceResultScreenPresenter : Presenter<RaceResultScreenModel>
{
    private RaceSettings _race = new();
    private bool _isLeaving;

    private RaceMode? Mode => Model.Race.Balance?.Mode;
    private bool IsLesson => Mode == RaceMode.Free;
    private bool IsCampaign => Mode == RaceMode.Campaign;

    public void Setup(RaceOutcome outcome)
    {
        var (race, player) = (outcome.Race.Settings, Services.User);
        (_race, _isLeaving) = (race, false);
        var durability = player.CurrentCar is { } car ? DurabilityStatesSo.ToPercent(car.State.DurabilityState.DurabilityPercentage) : 100;

        Model.Race = new(race.RaceBalance, GetCarBalance(race.OwnerCar), isUnlocked: true);
        (Model.Rewards, Model.RewardsQueue) = (null, RaceResultSteps.Create(outcome.Rewards));
        (Model.Durability, Model.DurabilitySpending, Model.IsNeedRepairCar) = (durability, outcome.DurabilitySpent, player.CurrentCar is { State.DurabilityState.DurabilityPercentage: <= 0 });
        (Model.IsWinner, Model.IsFalseStart, Model.IsCalledOff) = (outcome.Race.IsWin, outcome.IsFalseStart, outcome.IsCalledOff);
        Model.IsEnabledFreeRestart = IsCampaign && !Model.IsWinner;
        Model.IsEnabledRestart = !IsCampaign && !IsLesson && race.RaceBalance is { IsOnline: false };
        Model.PlaceModels = outcome.IsFalseStart ? [] : GetPlaces(outcome);
        Model.RivalWords = Model.IsWinner ? CampaignRival.Of(race.CampaignRace)?.After : null;
        Model.CarName = GetCarBalance(race.OwnerCar)?.CarName ?? "";
        Model.Caption = string.Join(" · ", GetCaption(race));
    }

    public override Task UpdateModel()
    {
        Model.Race.Update();
        Model.HasAnyAvailableUpgradesForPurchase = Services.User.HasAnyAvailableUpgradesForPurchase;
        Model.AvailableUpgrade = !IsLesson && (!Model.IsWinner || Model.IsShowingRewards);
        Model.AvailableRepair = Model.AvailableUpgrade && Model.IsNeedRepairCar;
        return Task.CompletedTask;
    }

    /// <summary>Shows the next step of the rewards; after the last one, leaves the screen.</summary>
    public void OnNextButton()
    {
        if (!Screens.IsInStack<RaceResultScreen>()) return; // an error has closed all screens, and with them the popup that continues here
        if (Model.IsWinner && Unlocks.TakeUnannounced(_race.CampaignRace).ToArray() is { Length: > 0 } news)
        {
            Announce(news).Forget();
            return;
        }
        if (!Model.RewardsQueue.TryDequeue(out var step))
        {
            ReturnToMode();
            return;
        }
        Model.Rewards = step;
        RaceResultScreen.Screen.StartRepaintAsync();
        if (step.ScreenType == RaceResultRewardsScreenType.Special) SpecialRewardsPopup.Open(step.SpecialRewards, OnNextButton);
        if (step.ScreenType == RaceResultRewardsScreenType.Division) DivisionsUpdateLevelPopup.Open(step.Items, OnNextButton);
    }

    /// <summary>Announces what the race has unlocked, then continues as if the button was pressed again.</summary>
    private async Task Announce(IEnumerable<(string Title, string Description)> news)
    {
        foreach (var (title, description) in news)
        {
            var closed = MsgPopup.Screen.AwaitClose();
            await MsgPopup.Open("lbl_mode_new".Localize(title.Localize()), description);
            await closed;
        }
        OnNextButton();
    }

    /// <summary>Opens the upgrades. After a defeat, the way back from there leads to the same race.</summary>
    public void OnUpgradeButton() => Leave(Model.IsWinner ? Services.Navigator.CleanAndGoToUpgrades : () => Services.Navigator.CleanAndGoToUpgrades(_race));
    public void OnRepairButton() => Leave(Services.Navigator.CleanAndGoToRepair);

    /// <summary>Starts the same race again. If that is refused, the result stays open, and the player was told why.</summary>
    public async void OnRestartButton()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        try
        {
            _isLeaving = _race switch
            {
                { Subdivision: { } subdivision } => await Services.Races.RunDivisionsRace(subdivision),
                { RaceBalance: { Mode: RaceMode.Tuning } mode } => await Services.Races.RunTestingRace(mode, _race.HasBurnout, _race.RaceDistance, _race.RaceSurface, _race.IsManualStart),
                _ => await Services.Races.RunRace(_race.RaceBalance!, _race.CampaignRace),
            };
        }
        catch (Exception e)
        {
            Log.Error(e);
            _isLeaving = false;
        }
    }

    private void ReturnToMode() => Leave(() => (Mode switch
    {
        RaceMode.Free => Services.Navigator.CleanAndLeaveLesson(),
        RaceMode.Campaign => Services.Navigator.CleanAndGoToCampaign(Model.IsWinner),
        RaceMode.PvP => Services.Navigator.CleanAndGoToPvP(),
        RaceMode.PvPAnte => Services.Navigator.CleanAndGoToStakes(),
        RaceMode.Divisions => Services.Navigator.CleanAndGoToDivisions(),
        _ => Services.Navigator.CleanAndGoToGarage(),
    }).Forget());

    private void Leave(Action go)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        go();
    }

    /// <summary>Returns the player, then the rival. Their places go by who has won, because times can be equal.</summary>
    private static ParticipantResultModel[] GetPlaces(RaceOutcome outcome)
    {
        var race = outcome.Race;
        var player = GetPlayerInfo(race);
        if (string.IsNullOrEmpty(race.Settings.OpponentCar)) return [player];
        var opponent = GetOpponentInfo(race);
        if (outcome.IsCalledOff) return [player, opponent];
        return race.IsWin ? [player, opponent with { Place = 1 }] : [player with { Place = 1 }, opponent];
    }

    private static ParticipantResultModel GetPlayerInfo(RaceEndEssentials race) => Describe(isPlayer: true, race.Settings.OwnerCar, race.PlayerTime);

    private static ParticipantResultModel GetOpponentInfo(RaceEndEssentials race)
    {
        var opponent = Describe(isPlayer: false, race.Settings.OpponentCar, race.OpponentTime);
        var name = CampaignRival.Of(race.Settings.CampaignRace)?.Name ?? race.Settings.OpponentName;
        return string.IsNullOrEmpty(name) ? opponent : opponent with { Name = name };
    }

    private static ParticipantResultModel Describe(bool isPlayer, string? asset, float time)
    {
        var car = GetCarBalance(asset);
        return new(isPlayer, isPlayer ? "lbl_racescr_you" : "lbl_racescr_opponent", car?.CarName ?? asset ?? "", car?.Brand?.BrandName ?? "", car?.CarClass, 0, time);
    }

    private static IEnumerable<string> GetCaption(RaceSettings race)
    {
        if (race.RaceBalance is { } mode) yield return mode.TitleId.Localize();
        if (race.CampaignRace is { } campaign) yield return campaign.CampaignChapter.TitleId.Localize();
        yield return DistanceToTextSo.Default.ConvertDistanceToText(race.RaceDistance);
    }

    private static CarBalance? GetCarBalance(string? asset) =>
        Services.User.GameContext is { } player ? Array.Find(player.GameBalance.Cars, car => car.AssetName == asset) : null;
}
