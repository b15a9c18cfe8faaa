using Newtonsoft.Json.Linq;
using Vantra;

namespace QVX;

/// <summary>Groups events into sessions. A session ends when no event was sent for a while, sooner while the game is behind other windows.</summary>
/// <param name="userId">Id of the account with the publisher; empty for a player without one.</param>
internal sealed class SnowplowSession(string userId, TimeProvider time)
{
    private const string Schema = "iglu:com.snowplowanalytics.snowplow/client_session/jsonschema/1-0-1";

    private static readonly TimeSpan Foreground = TimeSpan.FromSeconds(600), Background = TimeSpan.FromSeconds(300), Interval = TimeSpan.FromSeconds(15);

    /// <summary>The schema accepts only UUIDs; an event with anything else would be rejected.</summary>
    private readonly string _userId = (Guid.TryParse(userId, out var account) ? account : Guid.NewGuid()).ToString();

    private string _id = Guid.NewGuid().ToString();
    private string? _previousId, _firstEventId;
    private int _index = 1;
    private long _lastEvent = time.GetTimestamp();

    /// <summary>Checks regularly whether the session has ended, until it is stopped.</summary>
    public async Task Run(CancellationToken stop)
    {
        while (!stop.IsCancellationRequested)
        {
            await Task.Delay(Interval, time, stop);
            if (time.GetElapsedTime(_lastEvent) < (Window.HasFocus ? Foreground : Background)) continue;
            (_previousId, _id, _firstEventId) = (_id, Guid.NewGuid().ToString(), null);
            _index++;
            _lastEvent = time.GetTimestamp();
        }
    }

    /// <summary>Registers an event, and returns the session that it belongs to.</summary>
    public JObject Describe(string eventId)
    {
        _lastEvent = time.GetTimestamp();
        return new()
        {
            ["schema"] = Schema,
            ["data"] = new JObject
            {
                ["userId"] = _userId, ["sessionId"] = _id, ["sessionIndex"] = _index, ["previousSessionId"] = _previousId,
                ["storageMechanism"] = "SQLITE", ["firstEventId"] = _firstEventId ??= eventId,
            },
        };
    }
}
