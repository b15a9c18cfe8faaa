using Newtonsoft.Json.Linq;
using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>Sends events about the game to the publisher, as soon as the player is known.</summary>
public sealed class SnowplowAnalyticsService(Uri collector, string schemaVendor, string environment)
{
    public const string AppId = "zelt_game_client";

    private const string BufferFile = "snowplow.log";
    private const string MobileContext = "iglu:com.snowplowanalytics.snowplow/mobile_context/jsonschema/1-0-1";

    private readonly CancellationTokenSource _stop = new();
    private readonly SnowplowSubject _subject = new();
    private IReadOnlyList<SnowplowEventBase> _events = [];
    private JObject[] _customContext = [];
    private SnowplowTracker? _snowplowTracker;
    private Task _lastEvent = Task.CompletedTask;

    private static string UserId => Services.User.GameContext?.OrvaneAccount.OrvaneId ?? "";

    public void Init()
    {
        _events =
        [
            new SnowplowGameStartEvent(), new SnowplowErrorEvent(() => _snowplowTracker is not null), new SnowplowFrameRateEvent(),
            new SnowplowMatchStartEvent(), new SnowplowMatchJoinEvent(), new SnowplowMatchEndEvent(),
        ];
        if (UserId.Length > 0) ContinueInit();
        else Services.User.OnInitialized += OnUserInitialized;
    }

    /// <summary>Discards events until the player is known.</summary>
    public void Track(SnowplowEvent evt)
    {
        if (_snowplowTracker is null) return;
        var schema = $"iglu:{schemaVendor}/{evt.Name}/jsonschema/{evt.SchemaVersion}";
        _subject.SetUserId(UserId);
        _lastEvent = _snowplowTracker.Track(new JObject { ["schema"] = schema, ["data"] = JObject.FromObject(evt.Data) }, _customContext);
        _lastEvent.Forget();
    }

    public void Shutdown()
    {
        foreach (var evt in _events) evt.Dispose();
        new SnowplowBootEndEvent().Send();
        new SnowplowGameEndEvent().Send();
        Task.WaitAny([_lastEvent], TimeSpan.FromSeconds(1)); // written; sent after the next start
        _stop.Cancel();
    }

    private void OnUserInitialized()
    {
        Services.User.OnInitialized -= OnUserInitialized;
        ContinueInit();
    }

    private void ContinueInit()
    {
        var name = $"{AppId}_{(environment == AppEnvironment.Production ? "production" : "develop")}";
        _customContext = InitializeCustomContexts();
        var session = new SnowplowSession(UserId, TimeProvider.System);
        _snowplowTracker = new(collector, name, AppId, AppData.Folder.PathOf(BufferFile), _subject, session, TimeProvider.System);
        session.Run(_stop.Token).Forget();
        _snowplowTracker.Run(_stop.Token).Forget();
        new SnowplowBootStartEvent().Send();
        new SnowplowClientDeviceEvent().Send();
    }

    private static JObject[] InitializeCustomContexts()
    {
        var device = new JObject
        {
            ["osType"] = Extentions.GetOperatingSystemName(), ["osVersion"] = Device.System, ["deviceManufacturer"] = Device.Model, ["deviceModel"] = Device.Model,
        };
        if (AndroidIdProvider.TryGetAdvertisingId(out var advertisingId)) device["androidIdfa"] = advertisingId;
        return [new() { ["schema"] = MobileContext, ["data"] = device }];
    }
}
