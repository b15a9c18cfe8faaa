using QVX.UI.TimersScreen.View;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.TimersScreen.View;

public sealed class TimersSkipScreenView : ScreenView<TimersSkipScreenModel, TimersSkipScreenPresenter>
{
    private const float ListTop = 144, Below = 64, ReasonHeight = 116;

    private readonly UIPool<TimersSkipItemView> _timersSkipItems = new();
    private readonly TopWidget _top = new();
    private readonly CarDescriptionView _carDescription = new();
    private readonly ReasonBox _reason = new();
    private SceneObject _list = null!;
    private readonly RowRemovalAnimation _exit = new();

    /// <summary>The back button: all others cost gems.</summary>
    public Control MainControl => _top.View!.BackButton!;

    protected override SceneObject Build()
    {
        _list = ScrollList.Build(
            "list", Place.OnScreen(1404, ListTop, 468, 872).StretchDown(), new Mask { Room = 32 }, new Column { Padding = new(16, 0, 16, 0) },
            _timersSkipItems.First(static () => new TimersSkipItemView().Build()));
        _timersSkipItems.Place.Add(_exit);
        return Motion.Screen(new("Timers")
        {
            new GarageFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this,
            ScreenVignette.Build(),
            _carDescription.Build(Place.Left(144, 488)),
            _reason.Build(Place.Right(144, 100)),
            _list,
            _top.Build("lbl_work_title"),
        });
    }

    public override void Repaint(TimersSkipScreenModel model)
    {
        if (model.TimersSkip.Count == 0) return; // the screen is about to close, and stays as it is
        var car = Services.User.CurrentCar;
        _carDescription.Object.SetActive(car is not null);
        if (car is not null) _carDescription.Repaint(car);

        _reason.Object.SetActive(model.IsRaceBlocker);
        if (model.IsRaceBlocker) _reason.Show(Icon.Info, "lbl_work_busy", "lbl_work_busy_desc");
        var top = ListTop + (model.IsRaceBlocker ? ReasonHeight : 0);
        var list = (RectTransform)_list.Transform;
        list.SizeDelta = list.SizeDelta with { Y = -top - Below };
        list.AnchoredPosition = list.AnchoredPosition with { Y = (Below - top) / 2 };

        if (_exit.DelaysRepaint(_timersSkipItems, model.TimersSkip.Select(data => data.CarStateObject.Id), () => Repaint(model))) return;
        _timersSkipItems.Rebuild(model.TimersSkip, (row, data, _) => Show(row, data, model.Skipped.Contains(data.CarStateObject.Id)),
            (row, _) => row.Time.Finished += TimersSkipScreen.Screen.StartRepaintAsync);
        KeyFocus.Keep(TimersSkipScreen.Screen, MainControl);
    }

    private void Show(TimersSkipItemView row, TimersSkipData data, bool isBeingSkipped)
    {
        row.Skip.Button.SetAction(() => Presenter.OnSkipService(data));
        row.Repaint(data, isBeingSkipped);
    }
}
