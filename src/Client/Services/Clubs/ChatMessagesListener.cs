using Newtonsoft.Json;
using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>Receives the chat's messages as they are posted, and keeps them until somebody takes them.</summary>
public sealed class ChatMessagesListener
{
    private readonly Dictionary<Type, List<ServerEventPayload>> _events = [];
    private readonly PlayerLoad _connection;
    private DateTime _startListenTime;
    private MessagePoll? _poll;

    internal ChatMessagesListener() => _connection = new(Connect, Stop);

    /// <summary>The connection is back. What was posted while there was none may be only in the room's history.</summary>
    public event Action? Resumed;

    /// <summary>Goes on for as long as the same player is signed in.</summary>
    public void StartListen()
    {
        var playerId = Services.User.Game.PlayerId;
        if (!_connection.IsFor(playerId)) _connection.Request(playerId);
    }

    /// <summary>What has come since the last call, in its order.</summary>
    public T[] GetEventsOfType<T>() where T : ServerEventPayload =>
        _events.Remove(typeof(T), out var events) ? [.. events.Cast<T>()] : [];

    private async Task<Action> Connect(string playerId)
    {
        var server = Services.Server;
        var queue = await server.InitializeYkServicesConnection(playerId);
        return () =>
        {
            _startListenTime = Services.GetTime();
            _poll = new(server.Link.OpenQueue(queue), Take, server.Connection.Time, server.Connection.TrySignInAgain, Resume);
            _poll.Run().Forget();
        };
    }

    private void Resume()
    {
        _startListenTime = default; // by a clock that may have been put right meanwhile
        Resumed?.Invoke();
    }

    private void Stop()
    {
        _poll?.Dispose();
        _events.Clear();
    }

    private void Take(string body)
    {
        var message = JsonConvert.DeserializeObject<ServerEvent>(body) ?? throw new JsonException("A message of the chat is empty.");
        var type = GetEventType(message.Type);
        StoreEvent(message.SentAt, type, ParseEventPayload(message.Payload, type));
    }

    private static Type GetEventType(string? name) => name == ServerEventTypes.ChatMessage
        ? typeof(ChatMessageEvent)
        : throw new NotSupportedException($"Can't recognize server event type `{name}`.");

    private static ServerEventPayload ParseEventPayload(string? payload, Type type) => (ServerEventPayload)JsonConvert.DeserializeObject(payload ?? "", type)!;

    private void StoreEvent(DateTime sentAt, Type type, ServerEventPayload payload)
    {
        // What was posted before is in the room's history.
        if (payload.IsOnlineEvent && sentAt < _startListenTime) return;
        if (!_events.TryGetValue(type, out var events)) _events[type] = events = [];
        events.Add(payload);
    }
}
