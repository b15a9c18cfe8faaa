using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>
/// The pattern of a screen, to begin a new one from: a screen, its model, its presenter, its view and its template.
/// It shows the slip that a driver gets at the end of the strip, and opens with <c>TimeSlipScreen.Open(times)</c>.
/// </summary>
public sealed class TimeSlipScreen : ScreenPresenter<TimeSlipScreen, TimeSlipModel, TimeSlipView, TimeSlipPresenter>
{
    /// <summary>Arguments go into the presenter first; then the screen opens like any other.</summary>
    public static Task Open(IReadOnlyList<TimeSpan> times)
    {
        GetPresenter().Times = times;
        return Open();
    }

    /// <summary>Once, at the first opening: what the player can press is bound to the presenter.</summary>
    protected override void OnWake()
    {
        View!.Order.Clicked += () =>
        {
            Presenter.ShowsSlowestFirst = !Presenter.ShowsSlowestFirst;
            StartRepaintAsync();
        };
        View.Close.Clicked += () => Close().Forget();
    }

    /// <summary>Built once, as the screen reads from top to bottom; only what changes gets a name.</summary>
    [Address("Screens/TimeSlipScreen")]
    private static SceneObject Template()
    {
        Label best = new() { Role = Style.RaceTime }, runs = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft };
        Button order = new() { Text = "Turn round", Icon = Icon.Swap }, close = new() { Text = "Done", Role = Style.Primary };
        return Motion.Screen(new("TimeSlip")
        {
            new TimeSlipScreen(),
            new TimeSlipView { Best = best, Runs = runs, Order = order, Close = close },
            new SceneObject("title") { Place.OnScreen(64, 24, 600, 64), new Label { Text = "Time slip", Role = Style.Title } },
            new SceneObject("slip")
            {
                Place.OnScreen(64, 144, 436, 640),
                new Panel(),
                new SceneObject("caption") { Place.At(28, 28, 380, 24), new Label { Text = "Best run", Role = Style.Caption, Color = Style.SecondText } },
                new SceneObject("best") { Place.At(28, 56, 380, 120), best },
                new SceneObject("runs") { Place.At(28, 196, 380, 400), runs },
            },
            new SceneObject("order") { Place.OnScreen(74, 928, 360, 88), order },
            new SceneObject("close") { Place.OnScreen(1433, 888, 410, 128), close },
        });
    }
}

/// <summary>What the view needs, ready to be shown; no rules and no look.</summary>
public sealed class TimeSlipModel
{
    public string Best { get; set; } = "";
    public string Runs { get; set; } = "";
}

/// <summary>Reads the game and fills the model.</summary>
public sealed class TimeSlipPresenter : Presenter<TimeSlipModel>
{
    public IReadOnlyList<TimeSpan> Times { get; set; } = [];
    public bool ShowsSlowestFirst { get; set; }

    public override Task UpdateModel()
    {
        var times = Times.Order().Select(time => $"{time:ss\\.fff}").ToList();
        Model.Best = times.FirstOrDefault("–");
        if (ShowsSlowestFirst) times.Reverse();
        Model.Runs = string.Join('\n', times);
        return Task.CompletedTask;
    }
}

/// <summary>Puts the model on the screen.</summary>
public sealed class TimeSlipView : ScreenView<TimeSlipModel>
{
    [Authored] public required Label Best { get; set; }
    [Authored] public required Label Runs { get; set; }
    [Authored] public required Button Order { get; set; }
    [Authored] public required Button Close { get; set; }

    public override void Repaint(TimeSlipModel model)
    {
        Best.Text = model.Best;
        Runs.Text = model.Runs;
    }
}
