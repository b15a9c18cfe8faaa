using Vantra;
using Vantra.Ui;

namespace QVX.UI.TimersScreen.View;

public sealed class TimersSkipScreenView : ScreenView<TimersSkipScreenModel>
{
    private const float ListTop = 144, Bottom = 1016, ReasonHeight = 116;

    private readonly UIPool<TimersSkipItemView> _timersSkipItems = new();
    private TimersSkipScreenPresenter _presenter = null!;

    [Authored] public required TopWidget Top { get; init; }
    [Authored] public required CarDescriptionView CarDescription { get; init; }
    [Authored] public required ReasonBox Reason { get; init; }
    [Authored] public required SceneObject List { get; init; }
    [Authored] public required TimersSkipItemView Item { get; init; }
    [Authored] public required RowExit Exit { get; init; }

    /// <summary>The way back: all others cost gems.</summary>
    public Control MainControl => Top.View!.BackButton!;

    public void Init(TimersSkipScreenPresenter presenter) => _presenter = presenter;

    public override void Repaint(TimersSkipScreenModel model)
    {
        var car = Services.Player.CurrentCar;
        CarDescription.Object.SetActive(car is not null);
        if (car is not null) CarDescription.Repaint(car);

        Reason.Object.SetActive(model.IsRaceBlocker);
        if (model.IsRaceBlocker) Reason.Show(Icon.Info, "lbl_work_busy", "lbl_work_busy_desc");
        var top = ListTop + (model.IsRaceBlocker ? ReasonHeight : 0);
        var list = (RectTransform)List.Transform;
        list.SizeDelta = list.SizeDelta with { Y = Bottom - top };
        list.AnchoredPosition = list.AnchoredPosition with { Y = 540 - (top + Bottom) / 2 };

        if (Exit.Holds(_timersSkipItems, model.TimersSkip.Select(data => data.CarStateObject.Id), () => Repaint(model))) return;
        _timersSkipItems.Rebuild(model.TimersSkip, Item, (row, data, _) => Show(row, data, model.Skipped.Contains(data.CarStateObject.Id)), (row, _) => row.Time.Finished += TimersSkipScreen.Screen.StartRepaintAsync);
        if (model.TimersSkip.Count > 0) KeyFocus.Keep(TimersSkipScreen.Screen, MainControl);
    }

    private void Show(TimersSkipItemView row, TimersSkipData data, bool isBeingSkipped)
    {
        row.Skip.Button.SetAction(() => _presenter.OnSkipService(data));
        row.Repaint(data, isBeingSkipped);
    }
}
