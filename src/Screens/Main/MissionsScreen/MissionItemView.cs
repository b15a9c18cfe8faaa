using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A mission, 888×116: its task, progress and reward.</summary>
public sealed class MissionItemView : UiComponent
{
    public const float Width = 888, Height = 116;

    private readonly UiGroup _task = new();
    private readonly Label _header = new() { Role = Style.Caption };
    private readonly Label _description = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private readonly ProgressBar _bar = new();
    private readonly Label _counter = new() { Role = Style.TinyAmount, Color = Style.SecondText };
    private readonly RewardLine _rewards = new();
    private readonly SceneObject _completed = new("claimed", active: false)
    {
        Place.At(686, 26, 176, 64), new Row { Spacing = 12, Align = Align.Center },
        new SceneObject("tick") { Place.Size(28, 28), new Image { Sprite = Icon.Check, Color = Style.Good } },
        new SceneObject("word") { new Label { Role = Style.RowTitle, Color = Style.SecondText }, new Localized("lbl_claimed") },
    };

    private MissionData? _model;

    public Button DoMission { get; } = new();
    public Button ClaimReward { get; } = new();

    public Color DailyColor { get; set; } = Style.Nitro;
    public Color WeeklyColor { get; set; } = TierColors.Rarity(3);
    public Color RegularColor { get; set; } = Style.SecondText;

    public SceneObject Build() => new("mission")
    {
        Place.Size(Width, Height), this, new Panel(),
        new SceneObject("task")
        {
            Place.Fill(), _task,
            new SceneObject("kind") { Place.At(28, 16, 330, 24), _header, new Localized() },
            new SceneObject("text") { Place.At(28, 42, 330, 36), _description, new Localized() },
            new SceneObject("bar") { Place.At(28, 90, 300, 8), _bar }, new SceneObject("count") { Place.At(340, 76, 110, 32), _counter },
            _rewards.Build(Place.At(366, 30, 290, 56), Style.SmallAmount, spacing: 20, Align.MiddleRight),
        },
        new SceneObject("do") { Place.At(686, 26, 176, 64), DoMission, new Localized() },
        new SceneObject("claim") { Place.At(686, 26, 176, 64), ClaimReward, new Localized("lbl_claim_btn") },
        _completed,
    };

    public void Setup(MissionsScreenPresenter presenter)
    {
        DoMission.SetAction(() => presenter.OnDoMission(_model!));
        ClaimReward.SetAction(presenter.OnClaimMissionReward);
    }

    /// <param name="isFirst">Whether it is the first in the list; the button to claim is lime only there.</param>
    public void Repaint(MissionData mission, bool isFirst)
    {
        _model = mission;
        var (isDone, progress) = (mission.Progress.IsDone, mission.Progress);
        _completed.SetActive(isDone && mission.Claimed);
        ClaimReward.Object.SetActive(isDone && !mission.Claimed);
        (ClaimReward.Role, ClaimReward.HasNews) = (isFirst ? Style.Primary : Style.Secondary, !isFirst);
        DoMission.Object.SetActive(!isDone && mission.TriggerType != MissionTriggerType.LaunchGame);
        DoMission.Icon = MissionsScreenPresenter.FindMissingUnlock(mission) is null ? null : Icon.Lock;
        DoMission.Localize(mission.TriggerType == MissionTriggerType.BuyAnyItem ? "lbl_menu_shop" : "lbl_quick_race");

        _task.Opacity = mission.Claimed ? .5f : 1;
        _header.Localize(GetTextByMissionType(mission.Type));
        _header.OwnColor = GetMissionHeaderColorByMissionType(mission.Type);
        _description.Localize(mission.Description, progress.TargetValue);
        (_bar.Value, _bar.OwnColor) = (progress.Percent, isDone && !mission.Claimed ? Style.Good : Style.Text);
        _counter.Text = $"{progress.CurrentValue}/{progress.TargetValue}";
        DisplayReward(mission);
    }

    private Color GetMissionHeaderColorByMissionType(MissionType type) => type switch
    {
        MissionType.Daily => DailyColor,
        MissionType.Weekly => WeeklyColor,
        _ => RegularColor,
    };

    private static string GetTextByMissionType(MissionType type) => type switch
    {
        MissionType.Daily => "lbl_daily_mission",
        MissionType.Weekly => "Weekly",
        _ => "Regular",
    };

    /// <summary>Shows the reward. Points of the day are rounded down, because only whole ones count.</summary>
    private void DisplayReward(MissionData mission) => _rewards.Show(
        mission.ProgressReward.Amount >= 1 ? [.. mission.Reward, new ItemAmount(mission.ProgressReward.Item, decimal.Truncate(mission.ProgressReward.Amount))] : mission.Reward);
}
