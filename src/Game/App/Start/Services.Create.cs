using Q2X;
using Q2X.Notifications;
using QVX.Cloud.Shared;
using QVX.Render;
using QVX.Sound;
using QVX.Tutorial;
using Vantra;

namespace QVX;

// All services, in the order in which they are made.
public static partial class Services
{
    private static readonly TimeSpan LongestShutdown = TimeSpan.FromSeconds(1);

    /// <summary>False before the first scene of the game, and in the scenes that developers open.</summary>
    public static bool AreCreated => Find<ServerData>() is not null;

    /// <summary>Each constructor stores and subscribes; it may use those above it, and waits for nothing.</summary>
    /// <param name="connect">Finds the back end; called when the game loads, and again after a failure.</param>
    public static void Create(Func<Task<IBackEndLink>> connect, TimeProvider time)
    {
        Set(new DeepLinkData());
        Set(GameUpdater.Create());
        Set(new UserData(time));
        Set<IPlayer>(User);
        Set(new ClubData());
        Set<IPvpDuelsData>(new PvpDuelsData());
        Set(new DealerData());
        Set(new ServerData(connect, time));
        Set<IAnalyticsService>(new AnalyticsService());
        Set(new PlayersData());
        Set(new NftInventoryData());
        Set<IWorkshopService>(new UserWorkshopService());
        Set(new ShopService());
        Set<IMissionsProcessor>(new MissionsProcessor());
        SettingsInEffect.Follow(Settings);
        Set(SoundManager.Current);
        Set(TutorialSettingsAsset.Load());
        Set(new GameplaySettingsData());
        Set(GameUrlData.Load());
        Set(new NotificationController(new DesktopNotificationManager(), static () => GameContent.Balance?.NotificationBalance));
        Set<IWebViewService>(new WebViewService());

        // Without a graphics card the lowest tier stays, unless the player has chosen another.
        if (!Device.DrawsInSoftware) GameLoop.Current.Part<GPUQualitySettings>().DetectQualitySettings();
        Server.Report = AppErrorsHandler.Report;
        Server.AuthUser.GoToLogin = static () => GarageDeepLink.CleanAndGoToLogin(switchAccount: false);
        Window.FocusChanged += OnApplicatonFocus;
        Window.PauseChanged += OnApplicationPause;
        Window.Quitting += Shutdown;
    }

    public static void OnApplicatonFocus(bool hasFocus) => Analytics.OnApplicationFocus(hasFocus).Forget();
    public static void OnApplicationPause(bool paused) => Notifications.OnPause(paused);

    /// <summary>The last moment: what waits to be executed is, and what waits to be sent gets a second.</summary>
    public static void Shutdown()
    {
        Analytics.Shutdown();
        User.Commands.Flush();
        // The queue keeps the order: what was put into it before has been sent then.
        if (IsInitialized) Server.Connection.Queue.Enqueue(static () => Task.FromResult(true)).Wait(LongestShutdown);
        User.Dispose();
    }
}

public static partial class Services
{
    public static SoundManager Sound => SoundManager.Current;
    public static NotificationController Notifications => Get<NotificationController>();
}
