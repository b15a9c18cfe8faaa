using QVX.Render;
using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The stack of open screens, of which the top one is visible. Each screen is created on first use from the template
/// with the address <c>"Screens/" + its name</c>, and kept. Opening and closing take several frames, during which input
/// and the back key are ignored.
/// </summary>
public sealed partial class Screens : UiComponent
{
    private const string TemplateAddress = "Screens";
    private const float DragPixels = 10, DragDpi = 135;

    private readonly Dictionary<Type, BaseScreen> _loadedScreens = [];
    private Canvas _canvas = null!;
    private Queue<Type> _toPreload = [];

    /// <summary>State that exists independently of the manager, since code may subscribe to events before it is created.</summary>
    private sealed class Shared
    {
        public Screens? Instance;
        public Action? Changed;
        public Action<BaseScreen>? Opened;
        public Func<string, Task> LoadScene = static _ => Task.CompletedTask;
        public Func<string, bool> IsSceneShown = static _ => true;
        public readonly List<BaseScreen> Active = [];
        public int BlurIndex = -1, Requests;

        /// <summary>Screens that are still in the stack but are being hidden because another one opens.</summary>
        public List<BaseScreen> Hiding = [];
    }

    /// <summary>Created soon after the start, so that they open without delay.</summary>
    [Authored] public List<Type> PreloadedScreens { get; } = [];

    /// <summary>Raised when the stack has changed.</summary>
    public static event Action? Changed
    {
        add => State.Changed += value;
        remove => State.Changed -= value;
    }

    /// <summary>Raised when a screen was opened and is shown.</summary>
    public static event Action<BaseScreen>? Opened
    {
        add => State.Opened += value;
        remove => State.Opened -= value;
    }

    /// <summary>All open screens from bottom to top, including hidden ones.</summary>
    public static IReadOnlyList<BaseScreen> Stack => State.Active;
    public static int Count => State.Active.Count;

    /// <summary>The top screen, which the player uses. Ask for it before reacting to a press or a late answer.</summary>
    public static BaseScreen? CurrentScreen => State.Active.Count > 0 ? State.Active[^1] : null;

    public static bool IsInputEnabled => Instance._canvas.TakesPointer;

    /// <summary>Localization keys for completed parts of the campaign.</summary>
    public static LocalizationKeys Localizations { get; } = new("lbl_campaign_class_completed", "lbl_campaign_chapter_completed");

    /// <summary>Loads the 3D scene behind a screen. Set by the scene loader.</summary>
    public static Func<string, Task> LoadAdditiveScene
    {
        get => State.LoadScene;
        set => State.LoadScene = value;
    }

    /// <summary>Whether a 3D scene is already shown, so that no transition is needed.</summary>
    public static Func<string, bool> IsSceneShown
    {
        get => State.IsSceneShown;
        set => State.IsSceneShown = value;
    }

    private static Shared State => GameLoop.Current.Part<Shared>();
    private static Screens Instance => State.Instance ?? throw new InvalidOperationException("The screen manager has not been created yet.");

    /// <summary>Creates the manager, which exists until the game ends.</summary>
    [BeforeFirstWake]
    public static void Initialization()
    {
        if (Assets.Load<SceneObject>(TemplateAddress) is { } template) Scenes.Persistent.Add(template.Copy());
        else Log.Error("Can't find Screens script!");
    }

    public static bool IsInStack<T>() where T : BaseScreen => State.Active.Exists(screen => screen.GetType() == typeof(T));

    /// <summary>Goes back by one step, as the top screen defines it. Called by the back key and back buttons.</summary>
    public static void GoBack()
    {
        if (CanGoBack) CurrentScreen!.GoBack();
    }

    private static bool CanGoBack => IsInputEnabled && CurrentScreen is { Options.DontProceedBackButton: false };

    /// <summary>Enables or disables input and the back key for all screens.</summary>
    public static void EnableInput(bool enabled = true)
    {
        Instance._canvas.TakesPointer = enabled;
        CurrentScreen?.EnableInput(enabled);
        var keys = UserInterface.Current;
        var screen = keys.Selected?.Object.GetAbove<BaseScreen>();
        // Otherwise Enter would press a button on the screen below, which may also have selected one since then.
        if (!enabled || screen is not null && screen != CurrentScreen)
        {
            screen?.SaveSelection(keys.Selected!);
            keys.Select(null);
        }
        if (!enabled) return;
        if (keys.Selected is null) keys.Select(CurrentScreen?.TakeSavedSelection());
        if (keys.Selected is null) keys.SelectMain();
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
        UserInterface.Current.DragThreshold = MathF.Max(DragPixels, MathF.Truncate(Window.Dpi * DragPixels / DragDpi));
    }

    protected override void Update()
    {
        if (State.Instance != this) return;
        UpdateBlur();
        if (_toPreload.TryDequeue(out var screen)) Get(screen); // one per frame, so that they do not delay the first frame
        if (!Input.BackWentDown || !CanGoBack) return;
        UISfxMixer.Play(EventNames.Back); // the same sound as back buttons
        GoBack();
    }

    protected override void OnDestroy()
    {
        if (State.Instance == this) State.Instance = null;
        else Log.Error("Destroy unknown Screens script!");
    }
}
