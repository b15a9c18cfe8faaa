using Newtonsoft.Json;
using QVX.Cloud.Shared;
using Vantra;

namespace QVX;

/// <summary>Receives chat messages as they are posted and queues them until they are read.</summary>
public sealed class ChatMessagesListener
{
    private readonly Dictionary<Type, List<ServerEventPayload>> _events = [];
    private readonly PlayerDataLoader _connection;
    private DateTime _startListenTime;
    private MessagePoll? _poll;

    internal ChatMessagesListener() => _connection = new(Connect, Stop);

    /// <summary>Raised when it starts to listen, and when the connection is back. Messages posted before may only be in the room's history.</summary>
    public event Action? Connected;

    /// <summary>Starts listening, unless it is already doing so for this player.</summary>
    public void StartListen()
    {
        var playerId = Services.User.Game.PlayerId;
        if (!_connection.IsFor(playerId)) _connection.Request(playerId);
    }

    /// <summary>Returns and removes the events received since the last call, in order.</summary>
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
            Connected?.Invoke();
        };
    }

    private void Resume()
    {
        _startListenTime = default; // the clock may have been corrected in the meantime
        Connected?.Invoke();
    }

    private void Stop()
    {
        _poll?.Dispose();
        _events.Clear();
    }

    private void Take(string body)
    {
        var message = JsonConvert.DeserializeObject<ServerEvent>(body) ?? throw new JsonException("The chat message is empty.");
        var type = GetEventType(message.Type);
        StoreEvent(message.SentAt, type, ParseEventPayload(message.Payload, type));
    }

    private static Type GetEventType(string? name) => name == ServerEventTypes.ChatMessage
        ? typeof(ChatMessageEvent)
        : throw new NotSupportedException($"Can't recognize server event type `{name}`.");

    private static ServerEventPayload ParseEventPayload(string? payload, Type type) => (ServerEventPayload)JsonConvert.DeserializeObject(payload ?? "", type)!;

    private void StoreEvent(DateTime sentAt, Type type, ServerEventPayload payload)
    {
        // Messages posted before are in the room's history.
        if (payload.IsOnlineEvent && sentAt < _startListenTime) return;
        if (!_events.TryGetValue(type, out var events)) _events[type] = events = [];
        events.Add(payload);
    }
}
