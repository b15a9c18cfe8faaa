using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class TestDriveResultScreenView : ScreenView<TestDriveResultScreenModel, TestDriveResultScreenPresenter>
{
    private readonly UIPool<TestDriveStatItemView> _poolStatItems = new();
    private readonly Button _raceAgainButton = new() { Icon = Icon.Repeat };
    private readonly TestDriveStatItemView _mainItem = new();
    private readonly SceneObject _twoValuesHeader = new("two values") { Place.At(0, 12, 888, 44), Caption("before", 350, 220, "lbl_testdrive_before"), Caption("now", 580, 280, "lbl_testdrive_now") };
    private readonly SceneObject _oneValueHeader = new("one value", active: false) { Place.At(0, 12, 888, 44), Caption("result", 580, 280, "lbl_testdrive_result") };
    private SceneObject _table = null!;

    public Button ReturnTuningButton { get; } = new() { Role = Style.Primary, Icon = Icon.Tune };

    protected override SceneObject Build()
    {
        _table = new("table")
        {
            Place.OnScreen(64, 144, 888, 732, Align.TopLeft), new Panel(), _twoValuesHeader, _oneValueHeader,
            new SceneObject("lines") { Place.Across(64, 700), new Column(), new Cascade { Delay = TestDriveStatItemView.RowsDelay }, _mainItem.Build(isMain: true), _poolStatItems.First(static () => new TestDriveStatItemView().Build()) },
        };
        return Motion.Screen(new("TestResult")
        {
            new DepthOfFieldEffect { StartDistance = 14, StopDistance = 34 }, this,
            NightVeils.Build(left: .92f, leftWidth: 1300, right: 0, top: 0, bottom: .5f),
            new SceneObject("title") { Place.OnScreen(64, 56, 888, 64), new Label { Role = Style.Title }, new Localized("mode_test") },
            _table,
            new SceneObject("again") { Place.OnScreen(73, 928, 344, 88), _raceAgainButton.AddClick(Presenter.OnRaceAgain), new Localized("lbl_quick_again") },
            new SceneObject("tuning") { Place.OnScreen(1433, 888, 410, 128), ReturnTuningButton.AddClick(Presenter.OnReturnToTuning), new Localized("lbl_garage_tuning") },
        });
    }

    public override void Repaint(TestDriveResultScreenModel model)
    {
        _twoValuesHeader.SetActive(!model.IsPreviousStatsEmpty);
        _oneValueHeader.SetActive(model.IsPreviousStatsEmpty);
        RepaintRaceStats(model);
    }

    private void RepaintRaceStats(TestDriveResultScreenModel model)
    {
        if (model.StatItems is not [var main, ..]) return;
        _mainItem.Repaint(main, model.IsPreviousStatsEmpty, 0);
        _poolStatItems.Rebuild(model.StatItems.Skip(1), (row, item, index) => row.Repaint(item, model.IsPreviousStatsEmpty, index + 1));
        ((RectTransform)_table.Transform).SetTop(144, 192 + 60 * (model.StatItems.Count - 1));
    }

    private static SceneObject Caption(string name, float x, float width, string key) =>
        new(name) { Place.At(x, 0, width, 44), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink }, new Localized(key) };
}
