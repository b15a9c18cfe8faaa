namespace QVX;

/// <summary>A message of the chat service.</summary>
public sealed class ServerEvent
{
    public DateTime SentAt { get; set; }

    /// <summary>One of <see cref="ServerEventTypes"/>.</summary>
    public string? Type { get; set; }

    /// <summary>The payload as JSON, in the format of <see cref="Type"/>.</summary>
    public string? Payload { get; set; }
}

public static class ServerEventTypes
{
    public const string ChatMessage = "ChatMessage";
}

public abstract class ServerEventPayload
{
    /// <summary>Whether the event only matters to clients that are listening when it is sent; older ones are dropped.</summary>
    public abstract bool IsOnlineEvent { get; }
}

public sealed class ChatMessageEvent : ServerEventPayload
{
    /// <summary>The author's player id.</summary>
    public string? Sender { get; set; }

    public DateTime SentAt { get; set; }
    public string? Text { get; set; }

    public override bool IsOnlineEvent => true;
}
