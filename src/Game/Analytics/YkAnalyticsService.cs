using Lanternfold.EventTracker;
using Newtonsoft.Json;
using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>
/// Sends events to the studio. They wait in a file until the proxy has accepted them. A session ends when the game was in the background for
/// a while; one that was cut off because the game was killed is ended at the next start.
/// </summary>
public sealed class YkAnalyticsService
{
    public const string ApplicationStart = "application_start", SessionStart = "session_start", SessionEnd = "session_end";

    private const string OriginTopicPattern = "zelt_{0}";
    private const string EventBufferFileName = "events.log";
    private const string PlayerPrefsStorageKey = "EventContextState";

    private static readonly TimeSpan BackgroundSessionDuration = TimeSpan.FromSeconds(120);
    private static readonly TimeSpan ShutdownTimeout = TimeSpan.FromSeconds(1);

    private readonly IConfluentRestRemoteOptions _origin;
    private readonly TimeProvider _time;
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly IReadOnlyList<IAnalyticEvent> _events;
    private CancellationTokenSource? _contextInvalidationCancel;
    private TimeSpan _contextInvalidationDelay = TimeSpan.FromSeconds(1);
    private int _contextInvalidationCounter;
    private Task _lastEvent = Task.CompletedTask;

    public YkAnalyticsService(AnalyticsSettings settings, string environment)
        : this(new ConfluentRestRemoteOptions(OriginTopic(environment), settings.OriginAuthHeader, null, settings.ProxyHost, secure: true), TimeProvider.System) { }

    internal YkAnalyticsService(IConfluentRestRemoteOptions origin, TimeProvider time)
    {
        (_origin, _time) = (origin, time);
        _events = AnalyticEvents.ListenToAll();
    }

    /// <summary>Read at its first use.</summary>
    public AnalyticsContext Context => field ??= LoadContext();

    private long Now => _time.GetUtcNow().UtcTicks;

    /// <summary>Developers' own back ends share a topic.</summary>
    private static string GetAnalyticsEnv(string environment) => AppEnvironment.IsPersonal(environment) ? AppEnvironment.Dev : environment;

    public static string OriginTopic(string environment) => string.Format(null, OriginTopicPattern, GetAnalyticsEnv(environment));

    public async Task Init()
    {
        try
        {
            EventTracker.Initializer
                .InstallContext(Context.DefaultDynamic)
                .InstallContext(Context.Default())
                .InstallContext(AnalyticsContext.AppKey, AnalyticsContext.App())
                .InstallContext(AnalyticsContext.DeviceKey, AnalyticsContext.Device())
                .InstallContext(AnalyticsContext.GameKey, AnalyticsContext.Game)
                .InstallScheduler(new SequentialTaskScheduler())
                .InstallBuffer(new JsonFileBufferOptions(AppData.Folder.PathOf(EventBufferFileName)))
                .InstallRemote(_origin);
            await EventTracker.Initializer.Init();
            if (Context.State.CurrentSessionId is not null) await TrackSessionEnd();
            await TrackSessionStart(appStart: true);
            AppData.Preferences.Flush();
            _contextInvalidationCancel = new();
            InvalidateContext(_contextInvalidationCancel.Token).Forget();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    public Task Track(string eventName, IEventAttributes? attributes) => Track(eventName, _time.GetUtcNow().UtcDateTime, attributes);

    /// <summary>Can be called on any thread. The event is created on the game's, where the attributes of all events can be read.</summary>
    public Task Track(string eventName, DateTime time, IEventAttributes? attributes)
    {
        if (GameLoop.IsGameThread) return _lastEvent = Observe(EventTracker.Track(eventName, time, attributes));
        var tracked = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _loop.Post(() => Track(eventName, time, attributes).ContinueWith(tracked.SetFromTask, TaskScheduler.Default));
        return Observe(tracked.Task);
    }

    public async Task OnApplicationFocus(bool hasFocus)
    {
        if (_contextInvalidationCancel is null) return; // no session yet, or none any more
        if (!hasFocus)
        {
            UpdateLastActivityTime();
        }
        else if (new TimeSpan(Now - Context.State.LastActivityTime) >= BackgroundSessionDuration)
        {
            await TrackSessionEnd();
            await TrackSessionStart(appStart: false);
        }
    }

    public Task TrackSessionStart(bool appStart)
    {
        var (state, now) = (Context.State, Now);
        state.CurrentSessionId = Guid.NewGuid().ToString();
        (state.LastSessionStartTime, state.LastActivityTime) = (now, now);
        if (state.FirstSessionDate == 0) state.FirstSessionDate = now;
        if (appStart) TrackApplicationStart();
        return Track(SessionStart, null);
    }

    public Task TrackSessionEnd() => Track(SessionEnd, new EventAttributes
    {
        { "duration", new TimeSpan(Context.State.LastActivityTime - Context.State.LastSessionStartTime).TotalSeconds },
    });

    public void TrackApplicationStart() => Track(ApplicationStart, null);

    /// <summary>Stores the date of the player's first payment; later ones do not change it.</summary>
    public void TrySetFirstPaymentDate()
    {
        if (Context.State.FirstPaymentDate != 0) return;
        Context.State.FirstPaymentDate = Now;
        SaveState();
    }

    public void UpdateLastActivityTime() => Context.State.LastActivityTime = Now;

    /// <summary>Writes the last events to the file; they are sent after the next start.</summary>
    public void Shutdown()
    {
        if (_contextInvalidationCancel is null) return;
        try
        {
            Log.Debug("Shutdown");
            foreach (var evt in _events.OfType<IDisposable>()) evt.Dispose();
            Task.WaitAny([_lastEvent], ShutdownTimeout);
            Observe(EventTracker.Initializer.Reset());
            _contextInvalidationCancel.Cancel();
            _contextInvalidationCancel = null;
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    /// <summary>Sends the collected events periodically: often at first, since many people try a game only for minutes.</summary>
    private async Task InvalidateContext(CancellationToken stop)
    {
        while (!stop.IsCancellationRequested)
        {
            if (Window.HasFocus) UpdateLastActivityTime(); // the game continues behind other windows, but the player is inactive
            try
            {
                await EventTracker.Flush();
                SaveState();
                _contextInvalidationCounter++;
                if (_contextInvalidationCounter > 5) _contextInvalidationDelay = TimeSpan.FromSeconds(_contextInvalidationCounter > 10 ? 15 : 5);
            }
            catch (Exception e)
            {
                Log.Debug($"Send analytics don't track: <color=#FF0000>{e.Message}></color>");
                _contextInvalidationDelay = TimeSpan.FromSeconds(60);
            }
            await Task.Delay(_contextInvalidationDelay, _time, stop);
        }
    }

    private void SaveState()
    {
        AppData.Preferences.Set(PlayerPrefsStorageKey, JsonConvert.SerializeObject(Context.State));
        AppData.Preferences.Flush();
    }

    private static AnalyticsContext LoadContext()
    {
        try
        {
            return new(JsonConvert.DeserializeObject<AnalyticsContext.PersistentState>(AppData.Preferences.GetText(PlayerPrefsStorageKey, "{}")) ?? new());
        }
        catch (JsonException e)
        {
            Log.Error(e);
            return new(new());
        }
    }

    /// <summary>Marks a failure as handled. Before the tracker is set up, each event "fails" and waits, which does not belong in the log.</summary>
    private static Task Observe(Task task)
    {
        task.ContinueWith(static failed => failed.Exception, CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted, TaskScheduler.Default);
        return task;
    }
}
