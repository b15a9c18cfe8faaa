/*
 * Connects the players' chat calls to the chat rooms. Reading, sending and clearing go to the chat
 * object in the request's core, while the queue address and entering a room come from static
 * methods of ChatRooms. Joining, leaving and sending carry a player id, which is checked against
 * the caller before anything else happens.
 */
using Server.Remote.Calls;
using Server.Remote.Calls.YK.Services;

namespace QVX.BackEnd;

internal sealed class ConnectYkServicesHandler : ICallHandler<PlayerRequest, ConnectYkServicesCall, ConnectYkServicesCallResult>
{
    public ConnectYkServicesCallResult Handle(PlayerRequest request, ConnectYkServicesCall call) => new() { QueueUrl = ChatRooms.GetQueue(request.PlayerId) };
}

internal sealed class JoinChatHandler : ICallHandler<PlayerRequest, JoinChatCall, EmptyCallResult>
{
    public EmptyCallResult Handle(PlayerRequest request, JoinChatCall call)
    {
        // Has to come first: it returns nothing that is used here, so only an exception can stop
        // the call before the room is entered.
        request.RequireOwnId(call.PlayerId);
        ChatRooms.Enter(call.ChatRoomId);
        return new();
    }
}

internal sealed class LeaveChatHandler : ICallHandler<PlayerRequest, LeaveChatCall, EmptyCallResult>
{
    /// <summary>
    /// Nothing is stored about leaving; the id is checked and an empty result returned.
    /// </summary>
    public EmptyCallResult Handle(PlayerRequest request, LeaveChatCall call)
    {
        request.RequireOwnId(call.PlayerId);
        return new();
    }
}

internal sealed class GetChatMessagesHandler : ICallHandler<PlayerRequest, GetChatMessagesCall, GetChatMessagesCallResult>
{
    /// <summary>
    /// The whole request is passed along, not just the player's id, so the chat itself can decide
    /// what this caller may read.
    /// </summary>
    public GetChatMessagesCallResult Handle(PlayerRequest request, GetChatMessagesCall call) =>
        new() { Messages = request.Core.Chat.Read(request, call.ChatRoomId) };
}

internal sealed class SendMessageToChatHandler : ICallHandler<PlayerRequest, SendMessageToChatCall, EmptyCallResult>
{
    public EmptyCallResult Handle(PlayerRequest request, SendMessageToChatCall call)
    {
        request.RequireOwnId(call.PlayerId);
        request.Core.Chat.Say(request, call.ChatRoomId, call.MessageText);
        return new();
    }
}

internal sealed class DeleteChatHandler : ICallHandler<PlayerRequest, DeleteChatCall, EmptyCallResult>
{
    public EmptyCallResult Handle(PlayerRequest request, DeleteChatCall call)
    {
        request.Core.Chat.Clear(request, call.ChatRoomId);
        return new();
    }
}
