using QVX.Cloud.Shared.Data.Club;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Moves the hall's window over the chat.</summary>
public static class ChatModelExtensions
{
    public const int DefaultChatHistory = 10, LoadChatHistory = 10;

    /// <summary>To the newest message. Where the chat is another one, it begins anew with the last few.</summary>
    public static async Task LoadNewMessages(this ClubHallModel model, ClubChatService chat)
    {
        if (chat.NeedReloadMessages)
        {
            model.StartChatMessageIndex = -1;
            model.ChatMessages.Clear();
            model.Chat++;
            chat.MarkReadLastMessage();
        }
        var count = chat.Messages.Count;
        await model.AddRangeMessages(chat, model.StartChatMessageIndex < 0 ? Math.Max(count - DefaultChatHistory, 0) : model.End, count);
    }

    /// <summary>A few more from before the first one, as long as there are any.</summary>
    public static async Task LoadHistory(this ClubHallModel model, ClubChatService chat)
    {
        var end = model.StartChatMessageIndex;
        if (end > 0) await model.AddRangeMessages(chat, Math.Max(end - LoadChatHistory, 0), end);
    }

    /// <summary>Before those that are shown, or behind them.</summary>
    private static async Task AddRangeMessages(this ClubHallModel model, ClubChatService chat, int start, int end)
    {
        var added = await Read(chat.Messages, start, end);
        if (added.Count == 0 || chat.NeedReloadMessages) return; // other messages have come meanwhile
        var isFirst = model.StartChatMessageIndex < 0 || start < model.StartChatMessageIndex;
        if (isFirst) model.StartChatMessageIndex = start;
        model.ChatMessages.InsertRange(isFirst ? 0 : model.ChatMessages.Count, added);
    }

    private static async Task<List<ChatItemModel>> Read(IReadOnlyList<ChatMessage> messages, int start, int end)
    {
        ChatMessage[] part = [.. messages.Skip(start).Take(end - start)];
        var names = await Services.PlayersData.GetPlayersData([.. part.Select(message => message.Sender ?? "")]);
        var ownId = Services.User.GameContext?.PlayerId;
        return [.. part.Select(message => new ChatItemModel(
            message.Sender ?? "", names.GetValueOrDefault(message.Sender ?? "")?.Name ?? message.Sender ?? "", message.SentAt, message.Text ?? "",
                message.Sender == ownId))];
    }
}
