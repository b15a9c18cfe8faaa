using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The current car's workshop job on a 436×152 panel that opens the list of all jobs. Hidden
/// while the car can be driven:
/// <code>new CarInServiceSkipWidget().Build(Place.Right(144, 152))</code>
/// </summary>
public sealed class CarInServiceSkipWidget : UiComponent
{
    private const int Steps = 380;

    private SceneObject _content = null!;
    private readonly Countdown _busyTimer = new();
    private readonly ProgressBar _bar = new() { Color = Style.Wait };

    private WorkshopJob? _work;

    public Button Button { get; } = new() { Role = Style.Tile };
    public Label Work { get; } = new() { Role = Style.PanelCaption, Color = Style.Wait, Fit = TextFit.Shrink };
    public Label CarName { get; } = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    public Image Icon { get; } = new() { Color = Style.SecondText };

    public SceneObject Build(RectTransform place)
    {
        _content = new("panel")
        {
            Button,
            new SceneObject("work") { Place.At(28, 22, 340, 30), Work, new Localized() },
            new SceneObject("more") { Place.At(384, 24, 24, 24), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } },
            new SceneObject("icon") { Place.At(28, 64, 32, 32), Icon },
            new SceneObject("car") { Place.At(76, 58, 210, 44), CarName },
            _busyTimer.Build(Place.At(288, 58, 120, 44)),
            new SceneObject("bar") { Place.At(28, 116, 380, 10), _bar },
        };
        return new("this car in the workshop") { place, this, _content };
    }

    public void Repaint() => Show(Services.User.CurrentCar is { } car && WorkshopJob.Of(car.State) is { } work
        ? (work, $"{car.State.Balance.Brand.BrandName} {car.State.Balance.CarName}")
        : null);

    /// <summary>Shows a job, or hides the panel.</summary>
    public void Show((WorkshopJob Work, string CarName)? job)
    {
        _work = job?.Work;
        _content.SetActive(_work is not null);
        if (job is not { } shown) return;
        Work.Localize(shown.Work.Title);
        (Icon.Sprite, CarName.Text) = (shown.Work.Icon, shown.CarName);
        _busyTimer.Show(shown.Work.End);
        _bar.Object.SetActive(shown.Work.Length > TimeSpan.Zero);
        _bar.Value = shown.Work.Progress;
    }

    protected override void OnWake()
    {
        Button.SetAction(() => Services.Navigator.ToTimers().Forget());
        _busyTimer.Finished += Repaint;
    }

    protected override void OnEnable()
    {
        Screens.DataChanged += Repaint;
        Repaint();
    }

    protected override void OnDisable() => Screens.DataChanged -= Repaint;

    protected override void Update()
    {
        // Only in visible steps, since each one redraws the whole screen.
        if (_work is not null) _bar.Value = MathF.Round(_work.Progress * Steps) / Steps;
    }
}
