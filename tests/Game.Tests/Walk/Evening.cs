using System.Diagnostics;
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
/// The whole game from its first scene on, played by keys alone, with time running as fast as the machine allows. Each screen
/// that is reached leaves a picture in <c>artifacts/walk</c>.
/// </summary>
internal sealed class Evening : IDisposable
{
    private const double Frame = 1 / 60.0;

    /// <summary>A result has several steps; no screen has more.</summary>
    private const int MostPresses = 8;

    private const int MostSteps = 80;

    /// <summary>Seconds: both cars are in the picture, and the second gear is in.</summary>
    private const float PictureAfter = 5;

    private static readonly string Folder = Path.GetFullPath(Path.Combine(System.AppContext.BaseDirectory, "../../../walk"));

    private readonly GameHost _host;
    private readonly BackEndCore _core;
    private readonly ManualTime _time;
    private readonly TestDriver _driver;
    private int _pictures;

    /// <param name="files">What the back end keeps, and <paramref name="device"/> the rest. Another evening with both is the game started again.</param>
    /// <param name="height">Of a window that is 960 wide.</param>
    public Evening(MemoryFolder files, string device, ManualTime time, int height = 540)
    {
        _host = new(GameApp.Title, 960, height, offscreen: true);
        AppData.UseHere(device);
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

    /// <summary>Where its pictures are kept.</summary>
    public string Album { get; init; } = "";

    /// <summary>Every key comes twice, as from an impatient hand.</summary>
    public bool PressesTwice { get; init; }

    /// <summary>All that would be keys are buttons of a gamepad.</summary>
    public bool HoldsGamepad
    {
        get;
        init
        {
            field = value;
            if (value) Input.Feed(new(InputKind.PadConnected) { Text = "Xbox pad" });
        }
    }

    /// <summary>Goes on as a player does who knows nothing: he says his age, drives, and otherwise presses what is lime.</summary>
    /// <param name="onArrival">At each screen that he has not met on this evening.</param>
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

    /// <summary>An hour has gone by: the lesson is learnt, all races up to this one are won, and some coins are left.</summary>
    public void BeginLater(string car, string lastRace, decimal coins)
    {
        Until(IsReached<AgeGateScreen>, "the game does not start");
        var balance = Services.Balance;
        Do(new AdminGrantOrvaneItemCommand(balance.Cars.First(model => model.AssetName == car).Id, ""));
        Finish(Services.User.ReloadUser());
        Do(new PlayerSelectCarCommand(Services.User.Game.Cars[0].Id));
        Do(new PlayerFinishTutorialCommand(TutorialSettingsAsset.TutorialFirstRace));
        Do(new PlayerFinishTutorialCommand(nameof(CustomTriggerId.FirstCarBought)));
        Do(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey)); // he has seen it long ago
        Do(new SetCampaignProgressCommand("") { RaceToSet = new(balance.CampaignRaces.First(race => race.Name == lastRace)) });
        Do(new AdminAdjustCurrencyCommand(new ItemAmount(balance.GetItem("soft"), coins), ""));
        SayAge();

        void Do(Command command) => Finish(Services.User.Execute(command));

        void Finish(Task task)
        {
            Until(() => task.IsCompleted, "a command has no end");
            task.GetAwaiter().GetResult();
        }
    }

    /// <summary>Waits for a screen that can be used, and keeps its picture.</summary>
    /// <exception cref="Xunit.Sdk.XunitException">Another one came and stayed.</exception>
    public void Reach<T>(string picture) where T : BaseScreen
    {
        Until(IsReached<T>, $"{picture}: {typeof(T).Name} does not come");
        Run(1);
        Until(() => !IsLoading, $"{picture}: {typeof(T).Name} waits for something that does not come");
        Photograph(picture);
    }

    /// <summary>Presses the one lime button of the screen, and of what opens above it, as often as it takes, until the next one stands.</summary>
    /// <exception cref="Xunit.Sdk.XunitException">It led somewhere else, or nowhere.</exception>
    public void GoOn<T>(string picture) where T : BaseScreen
    {
        var from = Ground();
        for (var presses = 0; !IsReached<T>(); presses++)
        {
            if (presses == MostPresses) Stop($"{picture}: the main button does not lead to {typeof(T).Name}");
            PressAndWait(IsReached<T>, () => Ground() == from, $"{picture}: {typeof(T).Name} does not come");
        }
        Reach<T>(picture);
    }

    /// <summary>What a press sets going may read files, and they care nothing for the game's time.</summary>
    private void PressAndWait(Func<bool> isReached, Func<bool> mayPressAgain, string otherwise)
    {
        Press(Key.Return);
        Run(1);
        var pressed = Stopwatch.GetTimestamp();
        Until(() => isReached() || mayPressAgain() && Screens.IsInputEnabled && Stopwatch.GetElapsedTime(pressed).TotalSeconds > .5, otherwise);
    }

    /// <summary>By Escape, to the screen that was there before.</summary>
    public void GoBack<T>() where T : BaseScreen
    {
        Press(Key.Escape);
        Until(IsReached<T>, $"Escape does not lead back to {typeof(T).Name}");
        Run(1);
        ChooseMain();
    }

    /// <summary>After the way back the keys stand where they left; he looks for the lime button.</summary>
    public static void ChooseMain()
    {
        if (Screens.CurrentScreen!.Object.GetAllBelow<Button>().FirstOrDefault(static button => button.Role == Style.Primary && button.IsUsable && button.CatchesPointer) is { } main)
            Interface.Current.Select(main);
    }

    /// <summary>Goes by Tab to a control, by the name of its object or of what holds it, or by what it says.</summary>
    public void Choose(string name)
    {
        if (Screens.CurrentScreen is TutorialPopup) PressAndWait(static () => Screens.CurrentScreen is not TutorialPopup, static () => true, $"A popup keeps \"{name}\"");
        for (var i = 0; i < MostSteps; i++)
        {
            var selected = Interface.Current.Selected?.Object;
            if (selected?.GetAllBelow<Label>().Any(label => label.Text == name) == true) return;
            for (var place = selected; place is not null; place = place.Parent)
                if (place.Name == name) return;
            Press(Key.Tab);
        }
        Stop($"No key leads to \"{name}\"");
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
        _ => throw new NotSupportedException($"No button of a gamepad does what {key} does."),
    };

    /// <summary>Drives a race until its outcome is shown.</summary>
    public void Drive(string picture, Func<bool>? isDone = null)
    {
        Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true } or TutorialPopup or DialogPopup, $"{picture}: no race begins");
        var (isKept, race) = (isDone is not null, DragRace.Current);
        Until(() =>
        {
            if (!isKept && race is { IsSetUp: true } && race.DragRaceProvider.RaceIsStarted && race.DragRaceProvider.RaceTime > PictureAfter)
            {
                Photograph($"{picture} on the way");
                isKept = true;
            }
            if (Screens.CurrentScreen is HUDScreen) _driver.Drive();
            else _driver.LetGo();
            if (Screens.CurrentScreen is TutorialPopup { IsActive: true } or DialogPopup { IsActive: true } && Screens.IsInputEnabled)
            {
                if (isDone is null) Photograph($"{picture} explained");
                Press(Key.Return);
            }
            return isDone?.Invoke() == true || Screens.CurrentScreen is not (null or HUDScreen or TutorialPopup or DialogPopup); // nothing stands before a film
        }, $"{picture}: the race does not end");
    }

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += Frame) Step();
    }

    public void Until(Func<bool> condition, string otherwise)
    {
        for (var patience = new Patience(); !condition(); Thread.Yield())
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

    /// <summary>The screen below all popups.</summary>
    private static BaseScreen? Ground() => Screens.Stack.LastOrDefault(screen => !screen.Options.OpenAsPopup);

    /// <summary>Bars that wait for an answer, or a platform for its car.</summary>
    private static bool IsLoading => Screens.CurrentScreen!.Object.GetAllBelow<Waiting>().Any(static bars => bars.Object.ActiveInHierarchy) ||
        Screens.CurrentScreen is IShownCar { ShownCar: not null } && Scenes.FindAll<CarPlatform>().All(static platform => platform.CarData is null);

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
        var album = Directory.CreateDirectory(Path.Combine(Folder, Album)).FullName;
        using var picture = _host.Capture();
        using var file = File.Create(Path.Combine(album, $"{++_pictures:00} {name}.png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
