using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The number of other cars in the workshop and the time until the first is ready, on a 436×88 panel. Hidden when there are
/// none, and while the current car is in the workshop itself:
/// <code>new OtherCarInServiceSkipWidget().Build(Place.Right(144, 88))</code>
/// </summary>
public sealed class OtherCarInServiceSkipWidget : UiComponent
{
    private SceneObject _content = null!;
    private readonly Label _carsInServiceCountText = new() { Role = Style.MessageText };
    private readonly Countdown _time = new();

    public Button Button { get; } = new() { Role = Style.Tile };

    public SceneObject Build(RectTransform place)
    {
        _content = new("panel")
        {
            Button,
            new SceneObject("clock") { Place.At(28, 28, 32, 32), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("count") { Place.At(76, 12, 180, 36), _carsInServiceCountText, new Localized() },
            new SceneObject("place") { Place.At(76, 46, 190, 30), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_garage_busy_place") },
            _time.Build(Place.At(250, 22, 120, 44)),
            new SceneObject("more") { Place.At(384, 32, 24, 24), new Image { Sprite = Icon.Forward, Color = Style.SecondText } },
        };
        return new("other cars in the workshop") { place, this, _content };
    }

    public void Repaint()
    {
        var player = Services.User;
        var isCurrentBusy = player.CurrentCar is { } current && WorkshopJob.Of(current.State) is not null;
        Show(isCurrentBusy ? [] : [.. player.Cars.Select(car => WorkshopJob.Of(car.State)).OfType<WorkshopJob>().Select(work => work.End)]);
    }

    /// <param name="ends">When each job ends.</param>
    public void Show(IReadOnlyCollection<DateTime> ends)
    {
        _content.SetActive(ends.Count > 0);
        if (ends.Count == 0) return;
        _carsInServiceCountText.Localize(ends.Count == 1 ? "lbl_garage_busy_one" : "lbl_garage_busy", ends.Count);
        _time.Show(ends.Min());
    }

    protected override void OnWake()
    {
        Button.SetAction(() => Services.Navigator.ToTimers().Forget());
        _time.Finished += Repaint;
    }

    protected override void OnEnable()
    {
        Screens.DataChanged += Repaint;
        Repaint();
    }

    protected override void OnDisable() => Screens.DataChanged -= Repaint;
}
