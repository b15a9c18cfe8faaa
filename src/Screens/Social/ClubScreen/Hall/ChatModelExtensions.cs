using QVX.Cloud.Shared.Data.Club;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Loads messages of the chat into the part that the hall shows.</summary>
public static class ChatModelExtensions
{
    public const int DefaultChatHistory = 10, LoadChatHistory = 10;

    /// <summary>Loads the messages up to the newest one. If the chat was replaced, starts again with its last few messages.</summary>
    public static async Task LoadNewMessages(this ClubHallModel model, ClubChatService chat)
    {
        if (chat.NeedReloadMessages)
        {
            model.StartChatMessageIndex = -1;
            model.ChatMessages.Clear();
            model.ChatVersion++;
            chat.MarkReadLastMessage();
        }
        var count = chat.Messages.Count;
        await model.AddRangeMessages(chat, model.StartChatMessageIndex < 0 ? Math.Max(count - DefaultChatHistory, 0) : model.End, count);
    }

    /// <summary>Loads a few older messages, if there are any.</summary>
    public static async Task LoadHistory(this ClubHallModel model, ClubChatService chat)
    {
        var end = model.StartChatMessageIndex;
        if (end > 0) await model.AddRangeMessages(chat, Math.Max(end - LoadChatHistory, 0), end);
    }

    /// <summary>Inserts messages before those that are shown, or appends them.</summary>
    private static async Task AddRangeMessages(this ClubHallModel model, ClubChatService chat, int start, int end)
    {
        var added = await Read(chat.Messages, start, end);
        if (added.Count == 0 || chat.NeedReloadMessages) return; // the chat was replaced meanwhile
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
