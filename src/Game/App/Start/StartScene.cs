using Balance.Assets;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Leads from the splash screen to the title page. The splash screen opens without waiting for anything.</summary>
internal sealed class StartScene : Component
{
    /// <summary>The splash screen opens in the first frame and is visible in the second; the work after that blocks the main thread for a while.</summary>
    private const int FramesOfSplash = 2;

    /// <summary>Asset packs to download before the game can begin; none on desktops.</summary>
    [Authored] public List<string> PackNames { get; } = [];

    /// <summary>Whether another window has locked the player's data, so that the game cannot be played here.</summary>
    public static bool IsOpenAlready { get => State.IsOpenAlready; set => State.IsOpenAlready = value; }

    /// <summary>The link that the game was opened with; empty for a normal start.</summary>
    public static string LaunchLink { get => State.LaunchLink; set => State.LaunchLink = value; }

    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        public string LaunchLink { get; set; } = "";
        public bool IsRunning { get; set; }
        public bool IsOpenAlready { get; set; }
    }

    [Address(SceneLoader.FirstSceneName)]
    private static SceneObject[] Scene() => [new("start") { new StartScene() }];

    protected override void OnWake()
    {
        AppErrorsHandler.Create();
        SceneLoader.RunGame = RunGame;
        if (!Services.AreCreated) Services.Create(static () => AppContextLoader.Connect(AppConfig.Environment, Version.Parse(AppConfig.Version), EmbeddedBackEnd.Connect), GameLoop.Current.Time);
    }

    protected override void OnStart()
    {
        if (Services.IsInitialized)
        {
            RunGame().Forget();
            return;
        }
        Screens.CloseAll();
        SplashScreen.Screen.Version = AppConfig.ApplicationVersion;
        SplashScreen.Open().Forget();
        if (IsOpenAlready) ErrorPopup.Open(Icon.Info, "lbl_open_already_title", "lbl_open_already", Window.Quit, "lbl_quit_btn").Forget();
        else if (PackNames is []) LoadApp().Forget();
        else BundleDownloadPopup.OpenBundlePopup([.. PackNames], () => LoadApp().Forget());
    }

    private static async Task LoadApp()
    {
        try
        {
            for (var i = 0; i < FramesOfSplash; i++) await Frame.Next();
            Services.Settings.LoadLanguage(-1);
            var player = Services.Load();
            TitlePlace.Prepare();
            await LoadingMeter.WatchAwait("Player", player);
            if (Services.User.GameContext is { } context) SplashScreen.Screen.ShowPlayer(context.PlayerId);
            await RunGame();
        }
        catch (Exception e)
        {
            AppErrorsHandler.Report(e);
        }
    }

    /// <summary>From the loaded game to the first screen on which the player does something.</summary>
    public static async Task RunGame()
    {
        var state = State;
        if (state.IsRunning) return; // signing in with another account restarts the game, possibly before it has started
        state.IsRunning = true;
        try
        {
            do
            {
                await AppErrorsHandler.AwaitAnswer(); // a restart closes all pages, and may find that the player has used a newer version elsewhere
                if (!Services.IsSatisfiedMinVersion || !Services.User.IsSatisfiedMinVersion)
                {
                    if (!Screens.IsInStack<MinVersionScreen>()) await MinVersionScreen.Open();
                    return;
                }
                await StartNotices.Show();
            }
            while (!await AgeGatePopup());
            // An account may already have a game, so its owner signs in on the title page before any lesson.
            if (!PublisherAccounts.IsChoicePending && FirstLesson.TryBegin()) return;
            await LoadingMeter.WatchAwait("Title page's place", TitlePlace.Build());
            await LoadingMeter.WatchAwait("Title page", LoginScreen.Open());
            BalanceAssetManager.PreloadCardPicturesAsync().Forget();
            if (AppInfo.IsDevelopment) Log.Debug(LoadingMeter.GetReport());
        }
        finally
        {
            state.IsRunning = false;
        }
    }

    /// <returns>False if the page was closed without an answer.</returns>
    private static async Task<bool> AgeGatePopup()
    {
        var settings = Services.Settings;
        if (settings.AgeIsVerified) return true;
        await AgeGateScreen.Open();
        while (Screens.IsInStack<AgeGateScreen>()) await Frame.Next();
        if (!AgeGateScreen.GetPresenter().IsPassed) return false;
        settings.AgeIsVerified = true;
        settings.Save();
        AnalyticsTutorial.CompleteStep(AnalyticsTutorial.AgeGatePopup);
        return true;
    }
}
