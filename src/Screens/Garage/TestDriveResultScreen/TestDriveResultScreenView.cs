using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class TestDriveResultScreenView : ScreenView<TestDriveResultScreenModel>
{
    private readonly UIPool<TestDriveStatItemView> _poolStatItems = new();

    [Authored] public required Button RaceAgainButton { get; init; }
    [Authored] public required Button ReturnTuningButton { get; init; }
    [Authored] public required TestDriveStatItemView MainItem { get; init; }
    [Authored] public required TestDriveStatItemView StatItem { get; init; }
    [Authored] public required SceneObject TwoValuesHeader { get; init; }
    [Authored] public required SceneObject OneValueHeader { get; init; }
    [Authored] public required SceneObject Table { get; init; }

    public void Init(TestDriveResultScreenPresenter presenter)
    {
        RaceAgainButton.AddClick(presenter.OnRaceAgain);
        ReturnTuningButton.AddClick(presenter.OnReturnToTuning);
    }

    public override void Repaint(TestDriveResultScreenModel model)
    {
        TwoValuesHeader.SetActive(!model.IsPreviousStatsEmpty);
        OneValueHeader.SetActive(model.IsPreviousStatsEmpty);
        if (model.StatItems is not [var main, ..]) return;
        MainItem.Repaint(main, model.IsPreviousStatsEmpty, 0);
        _poolStatItems.Rebuild(model.StatItems.Skip(1), StatItem, (row, item, index) => row.Repaint(item, model.IsPreviousStatsEmpty, index + 1));
        ((RectTransform)Table.Transform).SetTop(144, 192 + 60 * (model.StatItems.Count - 1));
    }
}
