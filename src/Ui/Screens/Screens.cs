using QVX.Render;
using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The stack of open screens; the player sees its top. Each screen is made once, at its first use, from the template
/// under <c>"Screens/" + its name</c>, and kept. Opening and closing run over several frames, in which presses and the
/// back key do nothing.
/// </summary>
public sealed partial class Screens : UiComponent
{
    private const string TemplateAddress = "Screens";
    private const float DragPixels = 10, DragDpi = 135;

    private readonly Dictionary<Type, BaseScreen> _loadedScreens = [];
    private Canvas _canvas = null!;
    private Queue<Type> _toPreload = [];

    /// <summary>What outlives the manager: who listens to screens may come before it.</summary>
    private sealed class Shared
    {
        public Screens? Instance;
        public Action? Changed;
        public Action<BaseScreen>? Opened;
        public Func<string, Task> LoadScene = static _ => Task.CompletedTask;
        public Func<string, bool> IsSceneSeen = static _ => true;
        public readonly List<BaseScreen> Active = [];
        public int BlurIndex = -1;

        /// <summary>Still in the stack, but already going because another screen is coming.</summary>
        public List<BaseScreen> Leaving = [];
    }

    /// <summary>Made soon after the start, so that their first opening waits for nothing.</summary>
    [Authored] public List<Type> PreloadedScreens { get; } = [];

    /// <summary>The stack changed.</summary>
    public static event Action? Changed
    {
        add => State.Changed += value;
        remove => State.Changed -= value;
    }

    /// <summary>A screen was opened and is shown.</summary>
    public static event Action<BaseScreen>? Opened
    {
        add => State.Opened += value;
        remove => State.Opened -= value;
    }

    /// <summary>From the bottom to the top, also those that are hidden.</summary>
    public static IReadOnlyList<BaseScreen> Stack => State.Active;
    public static int Count => State.Active.Count;
    public static BaseScreen? CurrentScreen => State.Active.Count > 0 ? State.Active[^1] : null;
    public static bool IsInputEnabled => Instance._canvas.TakesPointer;

    /// <summary>Texts that results of the campaign are named by.</summary>
    public static LocalizationKeys Localizations { get; } = new("lbl_campaign_class_completed", "lbl_campaign_chapter_completed");

    /// <summary>Puts the 3D scene that a screen asks for behind it; whoever moves between scenes sets this.</summary>
    public static Func<string, Task> LoadAdditiveScene
    {
        get => State.LoadScene;
        set => State.LoadScene = value;
    }

    /// <summary>Whether that 3D scene stands there already, so that nothing will cover the way to it.</summary>
    public static Func<string, bool> IsSceneSeen
    {
        get => State.IsSceneSeen;
        set => State.IsSceneSeen = value;
    }

    private static Shared State => GameLoop.Current.Part<Shared>();
    private static Screens Instance => State.Instance ?? throw new InvalidOperationException("There is no screen manager yet.");

    /// <summary>Makes the manager; it lives as long as the game.</summary>
    [BeforeFirstWake]
    public static void Initialization()
    {
        if (Assets.Load<SceneObject>(TemplateAddress) is { } template) Scenes.Kept.Add(template.Copy());
        else Log.Error("Can't find Screens script!");
    }

    public static bool IsInStack<T>() where T : BaseScreen => State.Active.Exists(screen => screen.GetType() == typeof(T));

    /// <summary>One step back, as the top screen understands it: by the back key, or by a button that shows the same way.</summary>
    public static void GoBack()
    {
        if (CanGoBack) CurrentScreen!.GoBack();
    }

    private static bool CanGoBack => IsInputEnabled && CurrentScreen is { Options.DontProceedBackButton: false };

    /// <summary>Switches presses and the back key for all screens.</summary>
    public static void EnableInput(bool enabled = true)
    {
        Instance._canvas.TakesPointer = enabled;
        CurrentScreen?.EnableInput(enabled);
        var keys = Interface.Current;
        if (enabled)
        {
            if (keys.Selected is null) keys.Select(CurrentScreen?.TakeSelection());
            if (keys.Selected is null) keys.SelectMain();
            return;
        }
        // The return key would go on pressing a button of the screen below.
        if (keys.Selected?.Object.GetAbove<BaseScreen>() is { } screen) screen.KeepSelection(keys.Selected);
        keys.Select(null);
    }

    [Address(TemplateAddress)]
    private static SceneObject Template() => new("Screens")
    {
        new Canvas { Order = 1 },
        new Screens
        {
            PreloadedScreens =
            {
                typeof(SplashScreen), typeof(TransitionScreen), typeof(LoadingScreen),
                typeof(ConfirmPopup), typeof(InfoPopup), typeof(MsgPopup),
            },
        },
    };

    protected override void OnWake()
    {
        if (State.Instance.Exists())
        {
            Log.Error("Duplicate Screens scripts!");
            return;
        }
        State.Instance = this;
        ScreenBlurController.Stack = this;
        _canvas = Object.Get<Canvas>()!;
        _toPreload = new(PreloadedScreens);
        Interface.Current.DragThreshold = MathF.Max(DragPixels, MathF.Truncate(Window.Dpi * DragPixels / DragDpi));
    }

    protected override void Update()
    {
        if (State.Instance != this) return;
        UpdateBlur();
        if (_toPreload.TryDequeue(out var screen)) Get(screen); // one a frame: the first picture does not wait for them
        if (!Input.BackWentDown || !CanGoBack) return;
        UISfxMixer.Play(EventNames.Back); // as the button that shows the same way
        GoBack();
    }

    protected override void OnDestroy()
    {
        if (State.Instance == this) State.Instance = null;
        else Log.Error("Destroy unknown Screens script!");
    }
}
