using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class MissionsScreenView : ScreenView<MissionsScreenModel, MissionsScreenPresenter>
{
    private readonly UIPool<MissionItemView> _missionItems = new();
    private Control? _first;

    private readonly DailyMissionsProgressView _dailyMissionsProgress = new();
    private readonly SceneObject _waiting = new("waiting") { Place.Fill(), new Waiting() };
    private SceneObject _empty = null!;

    /// <summary>What can be claimed; else the first thing to do.</summary>
    public Control First => _first ?? _dailyMissionsProgress.Info;

    protected override SceneObject Build()
    {
        _empty = EmptyState.Build(Place.Fill(), Icon.Trophy, "lbl_missions_empty");
        var screen = Motion.Screen(new("Missions")
        {
            new InTheNight(),
            this,
            _dailyMissionsProgress.Build(Place.OnScreen(64, 144, 1792, 200)),
            ScrollList.Build(
                "missions", Place.OnScreen(64, 368, 1792, 712), new Mask { Room = 48, SoftEnd = 96 },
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
