using Newtonsoft.Json.Linq;
using Vantra;

namespace QVX;

/// <summary>
/// What a player does in one sitting belongs together. It is over when nothing was told for a while, sooner behind other windows.
/// </summary>
/// <param name="userId">The account's with the publisher; empty for a player without one.</param>
internal sealed class SnowplowSession(string userId, TimeProvider time)
{
    private const string Schema = "iglu:com.snowplowanalytics.snowplow/client_session/jsonschema/1-0-1";

    private static readonly TimeSpan Foreground = TimeSpan.FromSeconds(600), Background = TimeSpan.FromSeconds(300), Look = TimeSpan.FromSeconds(15);

    /// <summary>The schema knows UUIDs only: with anything else the whole event would be thrown away.</summary>
    private readonly string _userId = (Guid.TryParse(userId, out var account) ? account : Guid.NewGuid()).ToString();

    private string _id = Guid.NewGuid().ToString();
    private string? _previousId, _firstEventId;
    private int _index = 1;
    private long _lastEvent = time.GetTimestamp();

    /// <summary>Looks again and again whether it is over, until it is stopped.</summary>
    public async Task Run(CancellationToken stop)
    {
        while (!stop.IsCancellationRequested)
        {
            await Task.Delay(Look, time, stop);
            if (time.GetElapsedTime(_lastEvent) < (Window.HasFocus ? Foreground : Background)) continue;
            (_previousId, _id, _firstEventId) = (_id, Guid.NewGuid().ToString(), null);
            _index++;
            _lastEvent = time.GetTimestamp();
        }
    }

    /// <summary>Notes an event, and says where it belongs.</summary>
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
