using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class MissionsScreenView : ScreenView<MissionsScreenModel>
{
    private readonly UIPool<MissionItemView> _missionItems = new();
    private MissionsScreenPresenter _presenter = null!;
    private Control? _first;

    [Authored] public required DailyMissionsProgressView DailyMissionsProgress { get; init; }
    [Authored] public required MissionItemView Item { get; init; }
    [Authored] public required SceneObject Waiting { get; init; }
    [Authored] public required SceneObject Empty { get; init; }

    /// <summary>What can be claimed; else the first thing to do.</summary>
    public Control First => _first ?? DailyMissionsProgress.Info;

    public void Init(MissionsScreenPresenter presenter)
    {
        _presenter = presenter;
        DailyMissionsProgress.Init(presenter);
    }

    public override void Repaint(MissionsScreenModel model)
    {
        DailyMissionsProgress.Repaint(model);
        _first = DailyMissionsProgress.FirstAvailable?.Button;
        _missionItems.Rebuild(model.Missions, Item, Show, (row, _) => row.Setup(_presenter));
        Waiting.SetActive(!model.IsReady);
        Empty.SetActive(model is { IsReady: true, Missions.Count: 0 });
    }

    private void Show(MissionItemView row, MissionData mission, int index)
    {
        row.Repaint(mission, isFirst: index == 0);
        if (index == 0 && row.ClaimReward.Object.ActiveSelf) _first = row.ClaimReward;
        else if (row.DoMission.Object.ActiveSelf) _first ??= row.DoMission;
    }
}
