using System.Diagnostics;
using System.Numerics;
using Q2X.Dealer;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Race;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.Tutorial;
using QVX.UI;
using QVX.UI.Tutorial;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Walk;

/// <summary>
/// The whole game from its first scene on, played by keyboard only, and as fast as the machine allows. Saves a screenshot of each new
/// screen to <c>artifacts/walk</c>.
/// </summary>
internal sealed class Playthrough : IDisposable
{
    private const double Frame = 1 / 60.0;

    /// <summary>The result of a race has several steps; no other screen has more.</summary>
    private const int MostPresses = 8;

    private const int MostSteps = 80;

    /// <summary>In seconds. By then, both cars are in the picture and in second gear.</summary>
    private const float PictureAfter = 5;

    private static readonly string Folder = Path.GetFullPath(Path.Combine(System.AppContext.BaseDirectory, "../../../walk"));

    private readonly GameHost _host;
    private readonly BackEndCore _core;
    private readonly ManualTime _time;
    private readonly TestDriver _driver;
    private int _pictures;

    /// <param name="files">The back end's files. <paramref name="device"/> contains the rest. Creating another instance with both restarts the game.</param>
    /// <param name="height">The height of the window, which is 960 wide.</param>
    public Playthrough(MemoryFolder files, string device, ManualTime time, int height = 540)
    {
        _host = new(GameApp.Title, 960, height, offscreen: true);
        AppData.UseForThisGame(device);
        _time = time;
        _driver = new(key => Press(key)) { Feed = Feed };
        _core = new(new() { Balance = TestContent.Balance, City = TestContent.City, Cars = TestContent.Cars, Files = files, Time = time, AllowsAdminCommands = true });
        Quality.Settings.QualityLevel = QualityLevel.Low;
        GameLoop.Logged += message =>
        {
            if (message.IsError) Errors.Add(message.Text);
        };
        var link = new InProcessLink(_core, isInline: true);
        Services.Create(() => Task.FromResult<IBackEndLink>(link), time);
        Scenes.Load("Bootstrap");
    }

    public List<string> Errors { get; } = [];

    /// <summary>The folder for its screenshots.</summary>
    public string ScreenshotFolder { get; init; } = "";

    /// <summary>Whether every key is pressed twice, as by an impatient player.</summary>
    public bool PressesTwice { get; init; }

    /// <summary>Whether a gamepad's buttons replace all keys.</summary>
    public bool HoldsGamepad
    {
        get;
        init
        {
            field = value;
            if (value) Input.Feed(new(InputKind.PadConnected) { Text = "Xbox pad" });
        }
    }

    /// <summary>Plays without any knowledge of the game: enters an age, drives, and otherwise presses the highlighted button.</summary>
    /// <param name="onArrival">Called for each screen that is reached for the first time.</param>
    public void PlayUntil(Func<bool> isDone, string otherwise, Action<BaseScreen>? onArrival = null)
    {
        var met = new HashSet<BaseScreen>();
        for (var steps = 0; !isDone(); steps++)
        {
            if (steps == MostSteps) Stop(otherwise);
            Until(() => isDone() || Screens.CurrentScreen is { IsActive: true } and not (SplashScreen or LoadingScreen or TransitionScreen) && Screens.IsInputEnabled, otherwise);
            if (isDone()) return;
            var screen = Screens.CurrentScreen!;
            Run(.5);
            if (screen != Screens.CurrentScreen) continue;
            if (met.Add(screen) && onArrival is not null) onArrival(screen);
            else if (screen is AgeGateScreen) SayAge();
            else if (screen is HUDScreen or TutorialPopup or DialogPopup) Drive(otherwise, isDone);
            else PressAndWait(() => Screens.CurrentScreen != screen, static () => true, otherwise);
        }
    }

    public void SayAge()
    {
        Press(Key.Right, 20);
        Press(Key.Down);
        Press(Key.Return);
    }

    /// <summary>Skips the first hour: the lesson is completed, all races up to the given one are won, and some coins are left.</summary>
    public void SkipFirstHour(string car, string lastRace, decimal coins)
    {
        Until(IsReached<AgeGateScreen>, "the game does not start");
        var balance = Services.Balance;
        Do(new AdminGrantOrvaneItemCommand(balance.Cars.First(model => model.AssetName == car).Id, ""));
        Finish(Services.User.ReloadUser());
        Do(new PlayerSelectCarCommand(Services.User.Game.Cars[0].Id));
        Do(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace));
        Do(new PlayerFinishTutorialCommand(nameof(CustomTriggerId.FirstCarBought)));
        Do(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey)); // the player has already seen it
        Do(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces.First(race => race.Name == lastRace)) });
        Do(new AdminAdjustCurrencyCommand(new ItemAmount(balance.GetItem("soft"), coins), ""));
        SayAge();

        void Do(Command command) => Finish(Services.User.Execute(command));

        void Finish(Task task)
        {
            Until(() => task.IsCompleted, "a command does not complete");
            task.GetAwaiter().GetResult();
        }
    }

    /// <summary>Waits until a screen can be used, and saves a screenshot of it.</summary>
    /// <exception cref="Xunit.Sdk.XunitException">Another screen opened, and stayed.</exception>
    public void WaitForScreen<T>(string picture) where T : BaseScreen
    {
        Until(IsReached<T>, $"{picture}: {typeof(T).Name} does not open");
        Run(1);
        Until(() => !IsLoading, $"{picture}: {typeof(T).Name} does not finish loading");
        SaveScreenshot(picture);
    }

    /// <summary>Presses the main button of the screen, and of popups above it, until the next screen opens.</summary>
    /// <exception cref="Xunit.Sdk.XunitException">It led to another screen, or nowhere.</exception>
    public void PressMainButton<T>(string picture) where T : BaseScreen
    {
        var from = Ground();
        for (var presses = 0; !IsReached<T>(); presses++)
        {
            if (presses == MostPresses) Stop($"{picture}: the main button does not lead to {typeof(T).Name}");
            PressAndWait(IsReached<T>, () => Ground() == from, $"{picture}: {typeof(T).Name} does not open");
        }
        WaitForScreen<T>(picture);
    }

    /// <summary>Waits in real time, as a press may cause files to be loaded.</summary>
    private void PressAndWait(Func<bool> isReached, Func<bool> mayPressAgain, string otherwise)
    {
        Press(Key.Return);
        Run(1);
        var pressed = Stopwatch.GetTimestamp();
        Until(() => isReached() || mayPressAgain() && Screens.IsInputEnabled && Stopwatch.GetElapsedTime(pressed).TotalSeconds > .5, otherwise);
    }

    /// <summary>Returns to the previous screen with Escape.</summary>
    public void GoBack<T>() where T : BaseScreen
    {
        Press(Key.Escape);
        Until(IsReached<T>, $"Escape does not lead back to {typeof(T).Name}");
        Run(1);
        SelectMainButton();
    }

    /// <summary>Selects the main button, because going back restores the previous selection.</summary>
    public void SelectMainButton()
    {
        if (Screens.CurrentScreen!.Object.GetAllBelow<Button>().FirstOrDefault(static button => button.Role == Style.Primary && button.IsUsable && button.CatchesPointer) is not { } main) return;
        if (HoldsGamepad) Approach(main);
        else UserInterface.Current.Select(main);
    }

    /// <summary>Selects a control with Tab or the d-pad, by the name of its object or of a parent, or by its text.</summary>
    public void Select(string name)
    {
        if (Screens.CurrentScreen is TutorialPopup) PressAndWait(static () => Screens.CurrentScreen is not TutorialPopup, static () => true, $"A popup keeps \"{name}\"");
        if (HoldsGamepad && Screens.CurrentScreen!.Object.GetAllBelow<Control>().FirstOrDefault(control => control.IsUsable && control.CatchesPointer && IsNamed(control)) is { } target)
        {
            Approach(target);
            return;
        }
        for (var i = 0; i < MostSteps; i++)
        {
            if (UserInterface.Current.Selected is { } selected && IsNamed(selected)) return;
            Press(Key.Tab);
        }
        Stop($"No key leads to \"{name}\"");

        bool IsNamed(Control control)
        {
            if (control.Object.GetAllBelow<Label>().Any(label => label.Text == name)) return true;
            for (var place = control.Object; place is not null; place = place.Parent)
                if (place.Name == name) return true;
            return false;
        }
    }

    /// <summary>Presses the d-pad in the direction of a control until it is selected, as a player who sees it does.</summary>
    private void Approach(Control target)
    {
        var isBlocked = false;
        for (var i = 0; i < MostSteps; i++)
        {
            var selected = UserInterface.Current.Selected;
            if (selected == target) return;
            var way = selected is null ? -Vector2.UnitY : MiddleOf(target) - MiddleOf(selected);
            // The longer way first, and the other one where it leads nowhere.
            var isAcross = MathF.Abs(way.X) > MathF.Abs(way.Y) != isBlocked;
            Press(isAcross ? way.X > 0 ? Key.Right : Key.Left : way.Y > 0 ? Key.Up : Key.Down);
            isBlocked = !isBlocked && UserInterface.Current.Selected == selected;
        }
        Stop($"The d-pad does not lead to {target.Object.Name}");

        static Vector2 MiddleOf(Control control)
        {
            var middle = control.Rect.ToWorldPoint(new(control.Rect.Area.Center, 0));
            return new(middle.X, middle.Y);
        }
    }

    public void Press(Key key, int times = 1)
    {
        for (var i = 0; i < (PressesTwice ? 2 * times : times); i++)
        {
            Feed(InputEvent.Press(key));
            Run(.05);
            Feed(InputEvent.Release(key));
            Run(.05);
        }
    }

    private void Feed(InputEvent e) => Input.Feed(HoldsGamepad ? new(e.Kind == InputKind.KeyDown ? InputKind.PadDown : InputKind.PadUp) { PadButton = ButtonFor(e.Key) } : e);

    private static PadButton ButtonFor(Key key) => key switch
    {
        Key.Return => PadButton.South,
        Key.Escape => PadButton.East,
        Key.Space => PadButton.RightShoulder,
        Key.Left => PadButton.Left,
        Key.Right => PadButton.Right,
        Key.Up => PadButton.Up,
        Key.Down => PadButton.Down,
        _ => throw new NotSupportedException($"No gamepad button corresponds to {key}."),
    };

    /// <summary>Drives a race until its outcome is shown.</summary>
    public void Drive(string picture, Func<bool>? isDone = null)
    {
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true } or TutorialPopup or DialogPopup, $"{picture}: no race starts");
        var (isKept, race) = (isDone is not null, DragRace.Current);
        Until(() =>
        {
            if (!isKept && race is { IsSetUp: true } && race.DragRaceProvider.RaceIsStarted && race.DragRaceProvider.RaceTime > PictureAfter)
            {
                SaveScreenshot($"{picture} on the way");
                isKept = true;
            }
            if (Screens.CurrentScreen is HUDScreen) _driver.Drive();
            else _driver.LetGo();
            if (Screens.CurrentScreen is TutorialPopup { IsActive: true } or DialogPopup { IsActive: true } && Screens.IsInputEnabled)
            {
                if (isDone is null) SaveScreenshot($"{picture} explained");
                Press(Key.Return);
            }
            return isDone?.Invoke() == true || Screens.CurrentScreen is not (null or HUDScreen or TutorialPopup or DialogPopup); // nothing is in front of the intro
        }, $"{picture}: the race does not end");
    }

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += Frame) Step();
    }

    public void Until(Func<bool> condition, string otherwise)
    {
        for (var patience = new TestWait(); !condition(); Thread.Yield())
        {
            if (patience.IsOver()) Stop(otherwise);
            Step();
        }
    }

    public void Dispose()
    {
        Services.User.Dispose();
        _host.Dispose();
        _core.Dispose();
        _time.StopTimers();
    }

    /// <summary>Returns the screen below all popups.</summary>
    private static BaseScreen? Ground() => Screens.Stack.LastOrDefault(screen => !screen.Options.OpenAsPopup);

    /// <summary>Whether a loading indicator is visible, or a platform without its car.</summary>
    private static bool IsLoading => Screens.CurrentScreen!.Object.GetAllBelow<LoadingIndicator>().Any(static bars => bars.Object.ActiveInHierarchy) ||
        Screens.CurrentScreen is IShownCar { ShownCar: not null } && Scenes.FindAll<CarPlatform>().All(static platform => platform.CarData is null);

    private static bool IsReached<T>() where T : BaseScreen => Screens.CurrentScreen is T { IsActive: true } && Screens.IsInputEnabled;

    private void Stop(string why)
    {
        SaveScreenshot("stopped");
        Assert.Fail($"{why}. Open screens: {string.Join(", ", Screens.Stack.Select(screen => screen.GetType().Name))}\n{string.Join('\n', Errors)}");
    }

    private void Step()
    {
        _time.Advance(TimeSpan.FromSeconds(Frame));
        _host.Step(Frame, draws: false);
    }

    public void SaveScreenshot(string name)
    {
        for (var i = 0; i < 3; i++) _host.Step(Frame); // some effects use previous frames
        var album = Directory.CreateDirectory(Path.Combine(Folder, ScreenshotFolder)).FullName;
        using var picture = _host.Capture();
        using var file = File.Create(Path.Combine(album, $"{++_pictures:00} {name}.png"));
        picture.PeekPixels().Encode(file, new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1)); // the default takes several times longer
    }
}
