using System.Diagnostics;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Race;
using QVX.Render;
using QVX.Tests.Session;
using QVX.UI;
using QVX.UI.Tutorial;
using SkiaSharp;
using Vantra;

namespace QVX.Tests.Walk;

/// <summary>
/// The whole game from its first scene on, played by keys alone, with time running as fast as the machine allows. Each screen
/// that is reached leaves a picture in <c>artifacts/walk</c>.
/// </summary>
internal sealed class Evening : IDisposable
{
    private const double Frame = 1 / 60.0;

    /// <summary>Longer than anything may take, also on a machine that does ten other things.</summary>
    private const double LongestSeconds = 60;

    /// <summary>A result has several steps; no screen has more.</summary>
    private const int MostPresses = 8;

    private static readonly string Folder = Path.GetFullPath(Path.Combine(System.AppContext.BaseDirectory, "../../../walk"));

    private readonly GameHost _host = new(GameApp.Title, 960, 540, offscreen: true);
    private readonly BackEndCore _core;
    private readonly ManualTime _time;
    private readonly TestDriver _driver;
    private int _pictures;

    /// <param name="files">What the back end keeps, and <paramref name="device"/> the rest. Another evening with both is the game started again.</param>
    public Evening(MemoryFolder files, string device, ManualTime time)
    {
        AppData.UseHere(device);
        _time = time;
        _driver = new(key => Press(key));
        _core = new(new() { Balance = TestContent.Balance, City = TestContent.City, Cars = TestContent.Cars, Files = files, Time = time });
        Quality.Settings.QualityLevel = QualityLevel.Low;
        EngineLog.WrittenOnGameThread += message =>
        {
            if (message.Kind is not (LogKind.Log or LogKind.Warning)) Errors.Add(message.Text);
        };
        var link = new InProcessLink(_core);
        Services.Create(() => Task.FromResult<IBackEndLink>(link), time);
        Scenes.Load("Bootstrap");
    }

    public List<string> Errors { get; } = [];

    /// <summary>Waits for a screen that can be used, and keeps its picture.</summary>
    /// <exception cref="Xunit.Sdk.XunitException">Another one came and stayed.</exception>
    public void Reach<T>(string picture) where T : BaseScreen
    {
        Until(IsReached<T>, $"{picture}: {typeof(T).Name} does not come");
        Run(1);
        Photograph(picture);
    }

    /// <summary>Presses the one lime button of the screen, as often as it takes, until the next one stands.</summary>
    /// <exception cref="Xunit.Sdk.XunitException">It led somewhere else, or nowhere.</exception>
    public void GoOn<T>(string picture) where T : BaseScreen
    {
        var from = Screens.CurrentScreen;
        for (var presses = 0; !IsReached<T>(); presses++)
        {
            if (presses == MostPresses) Stop($"{picture}: the main button does not lead to {typeof(T).Name}");
            Press(Key.Return);
            Run(1);
            // What a press sets going may read files, and they care nothing for the game's time.
            var pressed = Stopwatch.GetTimestamp();
            Until(() => IsReached<T>() || Screens.CurrentScreen == from && Screens.IsInputEnabled && Stopwatch.GetElapsedTime(pressed).TotalSeconds > 1.5,
                $"{picture}: {typeof(T).Name} does not come");
        }
        Reach<T>(picture);
    }

    /// <summary>By Escape, to the screen that was there before.</summary>
    public void GoBack<T>() where T : BaseScreen
    {
        Press(Key.Escape);
        Until(IsReached<T>, $"Escape does not lead back to {typeof(T).Name}");
        Run(1);
    }

    public void Press(Key key, int times = 1)
    {
        for (var i = 0; i < times; i++)
        {
            Input.Feed(InputEvent.Press(key));
            Run(.05);
            Input.Feed(InputEvent.Release(key));
            Run(.05);
        }
    }

    /// <summary>Drives a race until its outcome is shown.</summary>
    public void Drive(string picture)
    {
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true }, $"{picture}: no race begins");
        Until(() =>
        {
            _driver.Drive();
            if (Screens.CurrentScreen is TutorialPopup { IsActive: true } && Screens.IsInputEnabled) Press(Key.Return);
            return Screens.CurrentScreen is not (HUDScreen or TutorialPopup);
        }, $"{picture}: the race does not end");
    }

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += Frame) Step();
    }

    public void Until(Func<bool> condition, string otherwise)
    {
        for (var begun = Stopwatch.GetTimestamp(); !condition(); Thread.Yield())
        {
            if (Stopwatch.GetElapsedTime(begun).TotalSeconds > LongestSeconds) Stop(otherwise);
            Step();
        }
    }

    public void Dispose()
    {
        Services.User.Dispose();
        _host.Dispose();
        _core.Dispose();
    }

    private static bool IsReached<T>() where T : BaseScreen => Screens.CurrentScreen is T { IsActive: true } && Screens.IsInputEnabled;

    private void Stop(string why)
    {
        Photograph("stopped");
        Assert.Fail($"{why}. There stand: {string.Join(", ", Screens.Stack.Select(screen => screen.GetType().Name))}\n{string.Join('\n', Errors)}");
    }

    private void Step()
    {
        _time.Advance(TimeSpan.FromSeconds(Frame));
        _host.Step(Frame, draws: false);
    }

    public void Photograph(string name)
    {
        for (var i = 0; i < 3; i++) _host.Step(Frame); // effects look back at the frames before
        Directory.CreateDirectory(Folder);
        using var picture = _host.Capture();
        using var file = File.Create(Path.Combine(Folder, $"{++_pictures:00} {name}.png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
