using Server.Remote.Calls;
using Server.Remote.Calls.YK.Services;

namespace QVX.BackEnd;

internal sealed class AnswerConnectYkServices : IAnswer<PlayerRequest, ConnectYkServicesCall, ConnectYkServicesCallResult>
{
    public ConnectYkServicesCallResult Answer(PlayerRequest request, ConnectYkServicesCall call) => new() { QueueUrl = ChatRooms.GetQueue(request.PlayerId) };
}

internal sealed class AnswerJoinChat : IAnswer<PlayerRequest, JoinChatCall, EmptyCallResult>
{
    public EmptyCallResult Answer(PlayerRequest request, JoinChatCall call)
    {
        request.RequireOwnId(call.PlayerId);
        ChatRooms.Enter(call.ChatRoomId);
        return new();
    }
}

internal sealed class AnswerLeaveChat : IAnswer<PlayerRequest, LeaveChatCall, EmptyCallResult>
{
    public EmptyCallResult Answer(PlayerRequest request, LeaveChatCall call)
    {
        request.RequireOwnId(call.PlayerId);
        return new();
    }
}

internal sealed class AnswerGetChatMessages : IAnswer<PlayerRequest, GetChatMessagesCall, GetChatMessagesCallResult>
{
    public GetChatMessagesCallResult Answer(PlayerRequest request, GetChatMessagesCall call) =>
        new() { Messages = request.Core.Chat.Read(request, call.ChatRoomId) };
}

internal sealed class AnswerSendMessageToChat : IAnswer<PlayerRequest, SendMessageToChatCall, EmptyCallResult>
{
    public EmptyCallResult Answer(PlayerRequest request, SendMessageToChatCall call)
    {
        request.RequireOwnId(call.PlayerId);
        request.Core.Chat.Say(request, call.ChatRoomId, call.MessageText);
        return new();
    }
}

internal sealed class AnswerDeleteChat : IAnswer<PlayerRequest, DeleteChatCall, EmptyCallResult>
{
    public EmptyCallResult Answer(PlayerRequest request, DeleteChatCall call)
    {
        request.Core.Chat.Clear(request, call.ChatRoomId);
        return new();
    }
}
