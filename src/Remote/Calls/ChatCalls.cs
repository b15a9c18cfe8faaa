using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data.Club;
using QVX.Serialization;

namespace Server.Remote.Calls.YK.Services;

/// <summary>Opens the queue that delivers chat messages.</summary>
[Record]
public sealed record ConnectYkServicesCall : ICall<ConnectYkServicesCallResult>, IServicesCall
{
    /// <summary>The player's id.</summary>
    public string? ClientId { get; set; }
}

/// <summary>Not a C# record: its text form must not reveal the address, which gives access to the queue.</summary>
[Record]
public sealed class ConnectYkServicesCallResult
{
    public string? QueueUrl { get; set; }
}

[Record]
public sealed record JoinChatCall : ICall<EmptyCallResult>, IServicesCall
{
    public string? PlayerId { get; set; }
    public string? ChatRoomId { get; set; }
}

[Record]
public sealed record LeaveChatCall : ICall<EmptyCallResult>, IServicesCall
{
    public string? PlayerId { get; set; }
    public string? ChatRoomId { get; set; }
}

/// <summary>Empties a room.</summary>
[Record]
public sealed record DeleteChatCall : ICall<EmptyCallResult>, IServicesCall
{
    public string? ChatRoomId { get; set; }
}

[Record]
public sealed record GetChatMessagesCall : ICall<GetChatMessagesCallResult>, IServicesCall
{
    public string? ChatRoomId { get; set; }
}

[Record]
public sealed record GetChatMessagesCallResult
{
    public ChatMessage[]? Messages { get; set; }
}

[Record]
public sealed record SendMessageToChatCall : ICall<EmptyCallResult>, INonIdempotentCall, IServicesCall
{
    public string? PlayerId { get; set; }
    public string? ChatRoomId { get; set; }
    public string? MessageText { get; set; }

    /// <summary>By the sender's clock.</summary>
    public DateTime SentAt { get; set; }
}

[Record]
public sealed record SendEventCall : IServicesCall
{
    public string? ClientId { get; set; }
    public string? EventType { get; set; }
    public string? Payload { get; set; }
}
