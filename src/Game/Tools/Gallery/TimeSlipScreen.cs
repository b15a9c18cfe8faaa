using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tools;

/// <summary>
/// The sample to copy for a new screen: a screen, its model, its presenter and its view. It shows the slip that a driver gets at the end
/// of the strip, and opens with <c>TimeSlipScreen.Open(times)</c>.
/// </summary>
public sealed class TimeSlipScreen : ScreenPresenter<TimeSlipScreen, TimeSlipModel, TimeSlipView, TimeSlipPresenter>
{
    /// <summary>Passes the arguments to the presenter, then opens the screen like any other.</summary>
    public static Task Open(IReadOnlyList<TimeSpan> times)
    {
        GetPresenter().Times = times;
        return Open();
    }

    /// <summary>The address by which the screen is loaded. How it behaves among other screens is set in its options.</summary>
    [Address("Screens/TimeSlipScreen")]
    private static SceneObject Template() => new TimeSlipScreen().Build(new TimeSlipView());
}

/// <summary>The data that the view needs, ready to be shown, without rules or layout.</summary>
public sealed class TimeSlipModel
{
    public string Best { get; set; } = "";
    public IReadOnlyList<string> Runs { get; set; } = [];
}

/// <summary>Fills the model from the game, and carries out what the player presses.</summary>
public sealed class TimeSlipPresenter : Presenter<TimeSlipModel>
{
    private bool _showsSlowestFirst;

    public IReadOnlyList<TimeSpan> Times { get; set; } = [];

    public override Task UpdateModel()
    {
        var times = Times.Order().Select(time => $"{time:ss\\.fff}").ToList();
        Model.Best = times.FirstOrDefault("–");
        if (_showsSlowestFirst) times.Reverse();
        Model.Runs = times;
        return Task.CompletedTask;
    }

    public void OnTurnRound()
    {
        _showsSlowestFirst = !_showsSlowestFirst;
        TimeSlipScreen.Screen.StartRepaintAsync();
    }

    public void OnDone() => TimeSlipScreen.Close().Forget();
}

/// <summary>Builds the screen, and puts the model on it.</summary>
public sealed class TimeSlipView : ScreenView<TimeSlipModel, TimeSlipPresenter>
{
    // Only the parts that change are fields; the rest is created in the tree.
    private readonly Label _best = new() { Role = Style.RaceTime };
    private readonly UIPool<Label> _runs = new();

    /// <summary>Creates the controls, in the order in which they appear from top to bottom.</summary>
    protected override SceneObject Build() => Motion.Screen(new("TimeSlip")
    {
        this,
        new SceneObject("title") { Place.OnScreen(64, 24, 600, 64), new Label { Text = "Time slip", Role = Style.Title } },
        new SceneObject("slip")
        {
            Place.Left(144, 640),
            new Panel(),
            new SceneObject("caption") { Place.At(28, 28, 380, 24), new Label { Text = "Best run", Role = Style.Caption, Color = Style.SecondText } },
            new SceneObject("best") { Place.At(28, 56, 380, 120), _best },
            new SceneObject("runs") { Place.At(28, 196, 380, 400), new Column(), _runs.First(static () => new("run") { new Label { Role = Style.Body, Color = Style.SecondText } }) },
        },
        new SceneObject("order") { Place.OnScreen(74, 928, 360, 88), new Button { Text = "Turn round", Icon = Icon.Swap }.AddClick(Presenter.OnTurnRound) },
        new SceneObject("close") { Place.MainButton, new Button { Role = Style.Primary }.AddClick(Presenter.OnDone), new Localized("lbl_ok_btn") },
    });

    public override void Repaint(TimeSlipModel model)
    {
        _best.Text = model.Best;
        _runs.Rebuild(model.Runs, static (run, time, _) => run.Text = time);
    }
}
