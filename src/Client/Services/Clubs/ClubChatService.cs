using QVX.Cloud.Shared.Data.Club;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>The chat of the player's club. A message that is sent appears when it comes back, like those of all others.</summary>
public sealed class ClubChatService
{
    private static readonly TimeSpan SameTime = TimeSpan.FromMilliseconds(1);

    private readonly ClubData _club;
    private readonly PlayerLoad _history;

    /// <summary>The club whose messages these are.</summary>
    private string? _room;

    internal ClubChatService(ClubData club)
    {
        _club = club;
        _history = new(ReadHistory, () => Messages = []);
        Services.User.OnInitialized += Listener.StartListen;
        Listener.Resumed += LoadMessages;
        GameLoop.Current.Register(FrameStage.Update, 0, TakeArrived);
    }

    /// <summary>With the club's tag.</summary>
    public event Action<string>? OnChatMessageSent;

    /// <summary>The list is another one, and is to be shown from its end.</summary>
    public bool NeedReloadMessages { get; private set; }

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<ChatMessage> Messages { get; private set; } = [];

    public bool HasNewMessages => NeedReloadMessages
        || (Messages.Count > 0 && Services.Settings.TimeChatMessage < DateUtils.ToUnixTimestamp(Messages[^1].SentAt));

    internal ChatMessagesListener Listener { get; } = new();

    private static string PlayerId => Services.User.Game.PlayerId;

    public void MarkReadLastMessage()
    {
        NeedReloadMessages = false;
        if (Messages.Count == 0) return;
        Services.Settings.TimeChatMessage = DateUtils.ToUnixTimestamp(Messages[^1].SentAt);
        Services.Settings.Save();
    }

    /// <summary>Reads the room's history anew.</summary>
    public void LoadMessages()
    {
        if (_club.Exist)
        {
            _history.Request(PlayerId);
            return;
        }
        (_room, Messages, NeedReloadMessages) = (null, [], true);
    }

    public async Task JoinChat(string clubId)
    {
        Log.Debug($"Joining chat {clubId}");
        await Services.Server.MethodExecutor.JoinChat(PlayerId, clubId);
        var messages = await GetChatMessages(clubId);
        (_room, Messages, NeedReloadMessages) = (clubId, messages, true);
    }

    /// <summary>Only for a player with a club.</summary>
    public Task LeaveChat()
    {
        var tag = _club.CurrentClubDetails!.Tag;
        Log.Debug($"Leaving chat {tag}");
        return Services.Server.MethodExecutor.LeaveChat(PlayerId, tag);
    }

    public async Task<ChatMessage[]> GetChatMessages(string clubId)
    {
        Log.Debug($"Getting messages from chat {clubId}");
        return (await Services.Server.MethodExecutor.GetChatMessages(PlayerId, clubId)).Messages ?? [];
    }

    public async Task SendMessage(string text)
    {
        var room = _club.CurrentClubDetails!.Tag;
        Log.Debug($"Sending message `{text}` to chat {room}");
        await Services.Server.MethodExecutor.SendMessage(PlayerId, room, text, Services.GetTime());
        OnChatMessageSent?.Invoke(room);
    }

    private async Task<Action> ReadHistory(string playerId)
    {
        var (room, known) = (_club.CurrentClubDetails?.Tag, Messages);
        var messages = room is null ? [] : await GetChatMessages(room);
        return () =>
        {
            if (room is null || room != _club.CurrentClubDetails?.Tag) return;
            // The history has all that was known before, at least the latest of it; maybe at other times, when a clock was put right.
            // What arrived meanwhile may be in it, or only here.
            if (room != _room) known = [];
            var older = messages is [var first, ..] && known.Any(message => IsSame(message, first)) ? known.Where(message => first.SentAt - message.SentAt >= SameTime) : [];
            Messages = [.. older, .. Merge(messages, room == _room ? Messages.Except(known) : [])];
            NeedReloadMessages |= Messages.Count < known.Count;
            _room = room;
            var lastView = DateUtils.FromUnixTimestamp(Services.Settings.TimeChatMessage);
            Log.Debug($"Load chat messages: {Messages.Count}, last view time: {lastView}, has new: {HasNewMessages}");
        };
    }

    private void TakeArrived()
    {
        // Taken also without a club: what its members have said last would turn up in the next one's chat.
        if (Listener.GetEventsOfType<ChatMessageEvent>() is not { Length: > 0 } arrived || !_club.Exist) return;
        Messages = Merge(Messages, arrived.Select(message => new ChatMessage(message.Sender, message.SentAt, message.Text)));
        Screens.ReportChange();
    }

    /// <summary>A message may come by itself and with the history, and not every back end writes its time as finely in both.</summary>
    private static List<ChatMessage> Merge(IEnumerable<ChatMessage> first, IEnumerable<ChatMessage> then)
    {
        List<ChatMessage> all = [.. first];
        foreach (var message in then)
            if (!all.Exists(known => IsSame(known, message))) all.Add(message);
        return all;
    }

    private static bool IsSame(ChatMessage first, ChatMessage second) =>
        first.Sender == second.Sender && first.Text == second.Text && (first.SentAt - second.SentAt).Duration() < SameTime;
}
