using QVX.Cloud.Shared.Logger;

namespace QVX;

/// <summary>Receives the chat's messages as they are posted, and keeps them until somebody takes them.</summary>
public sealed class ChatMessagesListener
{
    private readonly Dictionary<Type, List<ServerEventPayload>> _events = [];

    /// <summary>What has come since the last call, in its order.</summary>
    public T[] GetEventsOfType<T>() where T : ServerEventPayload =>
        _events.Remove(typeof(T), out var events) ? [.. events.Cast<T>()] : [];
}
