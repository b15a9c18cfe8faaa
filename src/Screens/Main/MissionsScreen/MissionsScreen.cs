using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists the daily, weekly and permanent missions, with the daily rewards above them.</summary>
public sealed class MissionsScreen : ScreenPresenter<MissionsScreen, MissionsScreenModel, MissionsScreenView, MissionsScreenPresenter>
{
    public async Task RepaintAndSelect()
    {
        await RepaintAsyncTask();
        if (Screens.CurrentScreen == this) UserInterface.Current.Select(View!.First);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.First);
    }

    [Address("Screens/MissionsScreen")]
    private static SceneObject Template() => new MissionsScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } }.Build(new MissionsScreenView());
}

public sealed class MissionsScreenModel
{
    /// <summary>Claimable missions first, then those that can be done, locked ones and claimed ones; in each group daily ones come first.</summary>
    public IReadOnlyList<MissionData> Missions { get; set; } = [];
    public bool IsReady { get; set; }

    /// <summary>The points of the day, and the most that its missions can bring.</summary>
    public int Points { get; set; }
    public int MaxPoints { get; set; }
    public IReadOnlyList<DailyReward> DailyRewards { get; set; } = [];

    /// <summary>The time until the daily missions are replaced.</summary>
    public TimeSpan? TimeLeft { get; set; }

    public sealed record DailyReward(DailyMissionsRewardBalance Balance, DailyRewardState State);
}

/// <summary>The state of a daily reward: not reached yet, claimable, claimed.</summary>
public enum DailyRewardState { Inactive, Available, Default }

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
        Model.DailyRewards = [.. player.GameBalance.DailyMissionsRewards.Select(step => new MissionsScreenModel.DailyReward(step, StateOf(step)))];
        Model.TimeLeft = daily is [] ? null : daily.Min(static mission => mission.ValidUntil) - Services.GetTime();
        return Task.CompletedTask;
    }

    public void OnShowInfo() => MissionsInfoScreen.Open().Forget();

    /// <summary>Opens the screen where the mission can be done, or says what unlocks it.</summary>
    public void OnDoMission(MissionData mission)
    {
        if (FindMissingUnlock(mission) is { } unlock)
        {
            Unlocks.Explain(unlock, InfoPopup.Open);
            return;
        }
        switch (mission.TriggerType)
        {
            case MissionTriggerType.WinRace or MissionTriggerType.CompletePvpDuels or MissionTriggerType.SpendTicket:
                StartRaceScreen.Open().Forget();
                break;
            case MissionTriggerType.BuyAnyItem:
                Services.Navigator.ToShop().Forget();
                break;
        }
    }

    /// <summary>Claims everything that can be claimed, so that the player presses once for several missions.</summary>
    public void OnClaimMissionReward()
    {
        var rewards = new ItemArray();
        foreach (var mission in Services.MissionsProcessor.Missions.Where(static mission => mission.Progress.IsDone && !mission.Claimed).ToArray())
        {
            if (!Services.MissionsProcessor.TryClaimReward(mission)) continue;
            rewards.SafeMerge(mission.Reward.DeepCopy());
            if (mission.ProgressReward.Amount > 0) rewards.SafeMerge(mission.ProgressReward);
        }
        var hasGift = false;
        foreach (var step in Services.Balance.DailyMissionsRewards)
        {
            if (Points < step.CurrencyRequired || !Services.MissionsProcessor.TryClaimDailyReward(step)) continue;
            rewards.SafeMerge(step.Reward.DeepCopy());
            hasGift = true;
        }
        if (!rewards.IsEmpty()) ShowRewards(rewards, hasGift ? "lbl_missions_gift" : null);
    }

    /// <summary>Claims a daily reward, or shows its contents if it is not reached yet.</summary>
    public void OnClaimDailyReward(DailyMissionsRewardBalance step)
    {
        if (Points < step.CurrencyRequired) MissionsDailyRewardPopup.Open(step.Reward, step.CurrencyRequired);
        else if (Services.MissionsProcessor.TryClaimDailyReward(step)) ShowRewards(step.Reward);
    }

    /// <summary>Returns what the player still has to unlock to race for a mission; null if one of the race modes that count is open.</summary>
    internal static string? FindMissingUnlock(MissionData mission)
    {
        Func<RaceModeBalance, bool>? counts = mission.TriggerType switch
        {
            MissionTriggerType.CompletePvpDuels => static mode => mode.Mode is RaceMode.PvP or RaceMode.PvPAnte,
            MissionTriggerType.SpendTicket => static mode => mode.TicketConfig is not null,
            _ => null,
        };
        if (counts is null) return null;
        var modes = Services.Balance.RaceModes.Where(mode => !mode.IsInvisible && counts(mode)).ToArray();
        return Array.Exists(modes, static mode => Services.User.HasUnlock(mode.UnlockRequired)) ? null : modes.FirstOrDefault()?.UnlockRequired;
    }

    private static void ShowRewards(ItemArray rewards, string? note = null) => MissionsRewardPopup.Open(rewards, note, OnRewardPopupClosed);

    private static void OnRewardPopupClosed() => MissionsScreen.Screen.RepaintAndSelect().Forget();

    /// <summary>Permanent missions are long series of small steps: of each kind only the next one is shown, and those that can be claimed.</summary>
    private static bool IsShown(MissionData mission) => mission.Type != MissionType.Regular
        || !mission.Claimed && (mission.Progress.IsDone || !Services.MissionsProcessor.Missions.Any(other => other.Type == MissionType.Regular
            && other.TriggerType == mission.TriggerType && !other.Progress.IsDone && other.Progress.TargetValue < mission.Progress.TargetValue));

    private static int SortMissions(MissionData x, MissionData y) => (GroupOf(x), x.Type).CompareTo((GroupOf(y), y.Type));

    private static int GroupOf(MissionData mission) => mission.Claimed ? 3 : mission.Progress.IsDone ? 0 : FindMissingUnlock(mission) is null ? 1 : 2;

    private static DailyRewardState StateOf(DailyMissionsRewardBalance step) =>
        Services.User.Game.PlayerState.MissionsState.ClaimedDailyRewards.Contains(step.Name) ? DailyRewardState.Default
        : Points >= step.CurrencyRequired ? DailyRewardState.Available
        : DailyRewardState.Inactive;
}

public sealed class MissionsScreenView : ScreenView<MissionsScreenModel, MissionsScreenPresenter>
{
    private readonly UIPool<MissionItemView> _missionItems = new();
    private Control? _first;

    private readonly DailyMissionsProgressView _dailyMissionsProgress = new();
    private readonly SceneObject _waiting = new("waiting") { Place.Fill(), new LoadingIndicator() };
    private SceneObject _empty = null!;

    /// <summary>The control that has the focus at first: something to claim, or else the first mission to do.</summary>
    public Control First => _first ?? _dailyMissionsProgress.Info;

    protected override SceneObject Build()
    {
        _empty = EmptyState.Build(Place.Fill(), Icon.Trophy, "lbl_missions_empty");
        var screen = Motion.Screen(new("Missions")
        {
            new DarkBackground(),
            this,
            _dailyMissionsProgress.Build(Place.Whole(144, 200)),
            ScrollList.Build(
                "missions", Place.Whole(368, 712).StretchDown(), new Mask { Room = 48, FadeLength = 96 },
                new Grid { CellSize = new(MissionItemView.Width, MissionItemView.Height), Columns = 2, Spacing = 16, Padding = new(0, 0, 0, 64) },
                _missionItems.First(static () => new MissionItemView().Build())).With(_waiting, _empty),
            new TopWidget().Build("lbl_menu_missions"),
        });
        _dailyMissionsProgress.Init(Presenter);
        return screen;
    }

    public override void Repaint(MissionsScreenModel model)
    {
        _dailyMissionsProgress.Repaint(model);
        _first = _dailyMissionsProgress.FirstAvailable?.Button;
        _missionItems.Rebuild(model.Missions, Show, (row, _) => row.Setup(Presenter));
        _waiting.SetActive(!model.IsReady);
        _empty.SetActive(model is { IsReady: true, Missions.Count: 0 });
    }

    private void Show(MissionItemView row, MissionData mission, int index)
    {
        row.Repaint(mission, isFirst: index == 0);
        if (index == 0 && row.ClaimReward.Object.ActiveSelf) _first = row.ClaimReward;
        else if (row.DoMission.Object.ActiveSelf) _first ??= row.DoMission;
    }
}
