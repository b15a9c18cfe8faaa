using QVX.UI;
using Vantra;

namespace QVX.Tests.Ui;

public sealed class RepaintTests : IDisposable
{
    private readonly ScreenStage _stage = new();

    public RepaintTests()
    {
        _stage.Finish(PaintedScreen.Open());
        Screen.Presenter.Log.Clear();
    }

    public void Dispose() => _stage.Dispose();

    private static PaintedScreen Screen => PaintedScreen.Screen;
    private static string Log => string.Join(' ', Screen.Presenter.Log);

    [Fact]
    public void AScreenIsPaintedOnceForAllRequestsInAFrame()
    {
        for (var i = 0; i < 5; i++) Screen.StartRepaintAsync();
        _stage.Run(.2);
        Assert.Equal("update paint", Log);
    }

    [Fact]
    public void AScreenIsRepaintedOnChangesWhileItIsVisible()
    {
        for (var i = 0; i < 5; i++) Screens.ReportChange();
        _stage.Run(.2);
        Assert.Equal("update paint", Log);

        _stage.Finish(ScreenA.Open());
        Screens.ReportChange();
        _stage.Run(.2);
        Assert.Equal("update paint", Log);
    }

    // A click while the model is being loaded must take effect.
    [Fact]
    public void ARequestDuringARepaintCausesAnotherOne()
    {
        var answer = new TaskCompletionSource();
        Screen.Presenter.Answer = answer.Task;
        Screen.StartRepaintAsync();
        _stage.Run(.1);
        Screen.StartRepaintAsync();
        Screen.StartRepaintAsync();
        answer.SetResult();
        _stage.Run(.2);
        Assert.Equal("update paint update paint", Log);
    }

    [Fact]
    public void AScreenThatHasClosedBeforeItsDataArrivesIsNotPainted()
    {
        var (answer, presenter) = (new TaskCompletionSource(), Screen.Presenter);
        presenter.Answer = answer.Task;
        Screen.StartRepaintAsync();
        _stage.Run(.1);
        Screens.UnloadAllScreens(excludeCurrent: false);
        answer.SetResult();
        _stage.Run(.1);
        Assert.Equal("update", string.Join(' ', presenter.Log));
        Assert.Empty(_stage.Errors);
    }

    [Fact]
    public void AFailedRepaintIsLoggedAndDoesNotPreventLaterOnes()
    {
        Screen.Presenter.Answer = Task.FromException(new InvalidOperationException("no answer"));
        Screen.StartRepaintAsync();
        _stage.Run(.1);
        Assert.Contains("no answer", Assert.Single(_stage.Errors));
        Screen.Presenter.Answer = Task.CompletedTask;
        Screen.StartRepaintAsync();
        _stage.Run(.1);
        Assert.Equal("update update paint", Log);
    }

    [Fact]
    public void AHiddenScreenIsPaintedJustBeforeItIsShownAgain()
    {
        _stage.Finish(ScreenA.Open());
        Screen.StartRepaintAsync();
        _stage.Run(.1);
        Assert.Empty(Log);
        _stage.Finish(ScreenA.Close());
        Assert.Equal("load update (hidden) paint update paint", Log); // the second time for widgets that work only while they are visible
    }

    /// <summary>Otherwise the top bar, for example, would show the previous amount of coins for a frame.</summary>
    [Fact]
    public void AWidgetIsPaintedInTheFrameInWhichItAppears()
    {
        PaintedWidget widget = new();
        Screen.Object.Add(new SceneObject("widget") { widget });
        Assert.Equal(["update", "paint"], widget.Presenter.Log);
    }
}

public sealed class PaintedWidget : WidgetPresenter<object, PaintedPresenter>
{
    protected override void Repaint(object model) => Presenter.Log.Add("paint");
}

public sealed class PaintedScreen : ScreenPresenter<PaintedScreen, object, PaintedView, PaintedPresenter>
{
    protected override void LoadData() => Presenter.Log.Add("load");

    [Address("Screens/PaintedScreen")]
    private static SceneObject Template()
    {
        var root = TestTemplates.Of("painted", new PaintedScreen());
        root.Add(new PaintedView());
        return root;
    }
}

public sealed class PaintedPresenter : Presenter<object>
{
    public List<string> Log { get; } = [];
    public Task Answer { get; set; } = Task.CompletedTask;

    public override Task UpdateModel()
    {
        Log.Add("update");
        return Answer;
    }
}

public sealed class PaintedView : ScreenView<object>
{
    public override void Repaint(object model)
    {
        var screen = Object.Get<PaintedScreen>()!;
        screen.Presenter.Log.Add(screen.IsActive ? "paint" : "(hidden) paint");
        screen.StartRepaintAsync(); // like a slider that reports the value just painted
    }
}
