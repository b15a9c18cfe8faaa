using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;

namespace QVX.UI;

public sealed class MissionsScreenPresenter : Presenter<MissionsScreenModel>
{
    private static int Points => (int)(Services.User.Inventory?.GetAmount(Services.User.Items!.DailyActivityCurrencyItem) ?? 0);

    public override Task UpdateModel()
    {
        if (Services.User.GameContext is not { } player) return Task.CompletedTask;
        var processor = Services.MissionsProcessor;
        var daily = processor.Missions.Where(static mission => mission.Type == MissionType.Daily).ToArray();
        Model.IsReady = processor.IsReady;
        Model.Missions = [.. processor.Missions.Where(IsShown).Order(Comparer<MissionData>.Create(SortMissions))];
        Model.Points = Points;
        Model.MaxPoints = (int)daily.Sum(static mission => mission.ProgressReward.Amount);
        Model.Steps = [.. player.GameBalance.DailyMissionsRewards.Select(step => new MissionsScreenModel.DailyStep(step, StateOf(step)))];
        Model.TimeLeft = daily is [] ? null : daily.Min(static mission => mission.ValidUntil) - Services.GetTime();
        return Task.CompletedTask;
    }

    public void OnShowInfo() => MissionsInfoScreen.Open().Forget();

    /// <summary>Leads to where it is done.</summary>
    public void OnDoMission(MissionData mission)
    {
        switch (mission.TriggerType)
        {
            case MissionTriggerType.WinRace or MissionTriggerType.CompletePvpDuels or MissionTriggerType.SpendTicket:
                StartRaceScreen.Open().Forget();
                break;
            case MissionTriggerType.BuyAnyItem:
                ShopScreen.Open().Forget();
                break;
        }
    }

    /// <summary>Takes all that can be taken: who has done three missions presses once.</summary>
    public void OnClaimMissionReward()
    {
        var rewards = new ItemArray();
        foreach (var mission in Services.MissionsProcessor.Missions.Where(static mission => mission.Progress.IsDone && !mission.Claimed).ToArray())
        {
            if (!Services.MissionsProcessor.TryClaimReward(mission)) continue;
            rewards.SafeMerge(mission.Reward.DeepCopy());
            if (mission.ProgressReward.Amount > 0) rewards.SafeMerge(mission.ProgressReward);
        }
        foreach (var step in Services.User.Game.GameBalance.DailyMissionsRewards)
            if (Points >= step.CurrencyRequired && Services.MissionsProcessor.TryClaimDailyReward(step)) rewards.SafeMerge(step.Reward.DeepCopy());
        if (!rewards.IsEmpty()) ShowRewards(rewards);
    }

    /// <summary>One that is still too far only shows what it holds.</summary>
    public void OnClaimDailyReward(DailyMissionsRewardBalance step)
    {
        if (Points < step.CurrencyRequired) MissionsDailyRewardPopup.Open(step.Reward, step.CurrencyRequired);
        else if (Services.MissionsProcessor.TryClaimDailyReward(step)) ShowRewards(step.Reward);
    }

    /// <summary>The day is over.</summary>
    public void OnNewDay() => Services.MissionsProcessor.InvalidateMissionsState();

    private static void ShowRewards(ItemArray rewards) => MissionsRewardPopup.Open(rewards, OnRewardPopupClosed);

    private static void OnRewardPopupClosed() => MissionsScreen.Screen.RepaintAndSelect().Forget();

    /// <summary>Those that come once are a long way of small steps: of each kind the next one shows, and what can be claimed.</summary>
    private static bool IsShown(MissionData mission) => mission.Type != MissionType.Regular
        || !mission.Claimed && (mission.Progress.IsDone || !Services.MissionsProcessor.Missions.Any(other => other.Type == MissionType.Regular
            && other.TriggerType == mission.TriggerType && !other.Progress.IsDone && other.Progress.TargetValue < mission.Progress.TargetValue));

    private static int SortMissions(MissionData x, MissionData y) => GroupOf(x).CompareTo(GroupOf(y));

    private static int GroupOf(MissionData mission) => mission.Claimed ? 2 : mission.Progress.IsDone ? 0 : 1;

    private static DailyStepState StateOf(DailyMissionsRewardBalance step) =>
        Services.User.Game.PlayerState.MissionsState.ClaimedDailyRewards.Contains(step.Name) ? DailyStepState.Default
        : Points >= step.CurrencyRequired ? DailyStepState.Available
        : DailyStepState.Inactive;
}
