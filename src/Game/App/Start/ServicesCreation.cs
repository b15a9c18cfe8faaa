using Q2X;
using Q2X.Notifications;
using QVX.Cloud.Shared;
using QVX.Render;
using QVX.Sound;
using QVX.Tutorial;
using QVX.UI;
using Vantra;

namespace QVX;

// All services, in the order in which they are made.
public static class ServicesCreation
{
    private static readonly TimeSpan ShutdownTimeout = TimeSpan.FromSeconds(1);

    extension(Services)
    {
        public static SoundManager Sound => SoundManager.Current;
        public static NotificationController Notifications => Services.Get<NotificationController>();

        /// <summary>False before the first scene of the game, and in the scenes that developers open.</summary>
        public static bool AreCreated => Services.Find<ServerData>() is not null;

        /// <summary>Creates all services. A constructor only stores and subscribes; it may use the services above it, and waits for nothing.</summary>
        /// <param name="connect">Finds the back end; called when the game loads, and again after a failure.</param>
        public static void Create(Func<Task<IBackEndLink>> connect, TimeProvider time)
        {
            Services.Set(new DeepLinkData(StartScene.LaunchLink));
            Services.Set(GameUpdater.Create());
            Services.Set(new UserData(time));
            Services.Set(new ServerData(connect, time));
            Services.Set<IAnalyticsService>(new AnalyticsService());
            PurchaseEvents.Listen();
            Services.Set(new PlayersData());
            Services.MakeGameServices();
            SettingsApplier.Follow(Services.Settings);
            Services.Set(SoundManager.Current);
            Services.Set(TutorialSettingsAsset.Load());
            Services.Set(new GameplaySettingsData());
            Services.Set(GameUrlData.Load());
            Services.Set(new NotificationController(new DesktopNotificationManager(), static () => GameContent.Balance?.NotificationBalance));
            Services.Set<IWebViewService>(new WebViewService());

            // Without a graphics card the lowest tier stays, unless the player has chosen another.
            if (!Device.DrawsInSoftware) DependencyInjector.Resolve<GPUQualitySettings>().DetectQualitySettings();
            Screens.Opened += static screen => Log.Info($"Screen opened: {screen.GetType().Name}"); // gives the other messages of the log their context
            Services.Server.Report = AppErrorsHandler.Report;
            Services.Server.AuthUser.FindLocalUserId = WhichPlayerPopup.FindLocalUserId;
            Services.Server.AuthUser.GoToLogin = static () => Services.Navigator.CleanAndGoToLogin(switchAccount: false);
            Window.FocusChanged += OnApplicatonFocus;
            Window.PauseChanged += OnApplicationPause;
            Window.Quitting += Shutdown;
        }

        public static void OnApplicatonFocus(bool hasFocus) => Services.Analytics.OnApplicationFocus(hasFocus).Forget();
        public static void OnApplicationPause(bool paused) => Services.Notifications.OnPause(paused);

        /// <summary>Runs when the game quits: executes what is queued, and gives messages that were not sent yet a second.</summary>
        public static void Shutdown()
        {
            Services.Analytics.Shutdown();
            Services.User.AsyncExecutionQueue.Flush();
            // The queue keeps its order, so everything that was added before has been sent by then.
            if (Services.IsInitialized) Services.Server.Connection.Queue.Enqueue(static () => Task.FromResult(true)).Wait(ShutdownTimeout);
            Services.User.Dispose();
        }
    }
}
