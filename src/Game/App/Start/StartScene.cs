using Balance.Assets;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Brings the game from its first picture to the title page. The first picture waits for nothing.</summary>
internal sealed class StartScene : Component
{
    /// <summary>It opens in the first and is seen in the second; what comes then takes the window's thread for a while.</summary>
    private const int FramesOfSplash = 2;

    /// <summary>What must be fetched before the game can begin; a desktop has everything.</summary>
    [Authored] public List<string> PackNames { get; } = [];

    /// <summary>Another window has the player's data: this one cannot play.</summary>
    public static bool IsOpenAlready { get => State.IsOpenAlready; set => State.IsOpenAlready = value; }

    /// <summary>What the desktop has opened the game with; empty for a usual start.</summary>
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
        if (!Services.AreCreated) Services.Create(static () => AppContextLoader.Connect(AppConfig.Environment, Version.Parse(AppConfig.Version), Preload.Connect), GameLoop.Current.Time);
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
        if (state.IsRunning) return; // a sign-in with another account comes while the game is still starting
        state.IsRunning = true;
        try
        {
            if (!Services.IsSatisfiedMinVersion)
            {
                await MinVersionScreen.Open();
                return;
            }
            await StartNotices.Tell();
            await AgeGatePopup();
            // An account may hold a game already: its owner signs in on the title page before anybody teaches him.
            if (!PublisherAccounts.AreAskedFor && FirstLesson.TryBegin()) return;
            await LoadingMeter.WatchAwait("Title page's place", TitlePlace.Build());
            await LoadingMeter.WatchAwait("Title page", LoginScreen.Open());
            BalanceAssetManager.LoadListAsync().Forget();
            if (AppInfo.IsDevelopment) Log.Debug(LoadingMeter.GetReport());
        }
        finally
        {
            state.IsRunning = false;
        }
    }

    private static async Task AgeGatePopup()
    {
        var settings = Services.Settings;
        if (settings.AgeIsVerified) return;
        do
        {
            await AgeGateScreen.Open();
            while (Screens.IsInStack<AgeGateScreen>()) await Frame.Next();
        }
        while (!AgeGateScreen.GetPresenter().IsPassed);
        settings.AgeIsVerified = true;
        settings.Save();
        AnalyticsTutorial.CompleteStep(AnalyticsTutorial.AgeGatePopup);
    }
}
