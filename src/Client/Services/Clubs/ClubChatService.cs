using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Remote;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>The chat of the player's club. A sent message appears once the server returns it, like those of other members.</summary>
public sealed class ClubChatService
{
    private static readonly TimeSpan TimeTolerance = TimeSpan.FromMilliseconds(1);

    private readonly ClubData _club;
    private readonly PlayerDataLoader _history;

    /// <summary>The club that <see cref="Messages"/> belong to.</summary>
    private string? _room;

    /// <summary>The club whose history has been loaded. A player who joins a club cannot read it until they are a member.</summary>
    private string? _loadedRoom;

    internal ClubChatService(ClubData club)
    {
        _club = club;
        _history = new(ReadHistory, () => (Messages, _room, _loadedRoom) = ([], null, null));
        Services.User.OnInitialized += Listener.StartListen;
        Listener.Connected += () =>
        {
            if (_club.Exist) LoadMessages(); // usually, the club is loaded later, and the history with it
        };
        GameLoop.Current.Register(FrameStage.Update, 0, ReadNewMessages);
    }

    /// <summary>Argument: the club's tag.</summary>
    public event Action<string>? OnChatMessageSent;

    /// <summary>Whether the list was replaced; it is then shown from its end.</summary>
    public bool NeedReloadMessages { get; private set; }

    /// <summary>Ordered from oldest to newest.</summary>
    public IReadOnlyList<ChatMessage> Messages { get; private set; } = [];

    /// <summary>Whether the chat has no messages yet; false while that is unknown.</summary>
    public bool IsEmpty => Messages.Count == 0 && _loadedRoom == _club.CurrentClubDetails?.Tag;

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

    /// <summary>Reloads the room's history.</summary>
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
        (_room, _loadedRoom, Messages, NeedReloadMessages) = (clubId, _club.Exist ? clubId : null, messages, true);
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
        var (room, sentAt) = (_club.CurrentClubDetails!.Tag, Services.GetTime());
        Log.Debug($"Sending message `{text}` to chat {room}");
        try
        {
            await Services.Server.MethodExecutor.SendMessage(PlayerId, room, text, sentAt);
        }
        catch (Exception e) when (e.IsReported())
        {
            if (!await HasArrived(room, text, sentAt)) throw;
        }
        OnChatMessageSent?.Invoke(room);
    }

    /// <summary>Looks for a message in the history, because only the response may have been lost.</summary>
    private async Task<bool> HasArrived(string room, string text, DateTime sentAt) =>
        (await GetChatMessages(room).TryExecute()).Result?.Any(message => message.Sender == PlayerId && message.Text == text.Trim() && message.SentAt > sentAt - TimeTolerance) == true;

    private async Task<Action> ReadHistory(string playerId)
    {
        var (room, known) = (_club.CurrentClubDetails?.Tag, Messages);
        var messages = room is null ? [] : await GetChatMessages(room);
        return () =>
        {
            if (room is null || room != _club.CurrentClubDetails?.Tag) return;
            var before = Messages;
            // The history contains everything known before, or at least the latest part, possibly with other times if a clock was corrected.
            // Messages that arrived during the request may be in the history or only in the current list.
            if (room != _room) known = [];
            var older = messages is [var first, ..] && known.Any(message => IsSame(message, first)) ? known.Where(message => first.SentAt - message.SentAt >= TimeTolerance) : [];
            Messages = [.. older, .. Merge(messages, room == _room ? Messages.Except(known) : [])];
            NeedReloadMessages |= !StartsWith(Messages, before); // for example if one was missing in between
            _room = _loadedRoom = room;
            var lastView = DateUtils.FromUnixTimestamp(Services.Settings.TimeChatMessage);
            Log.Debug($"Load chat messages: {Messages.Count}, last view time: {lastView}, has new: {HasNewMessages}");
        };
    }

    private void ReadNewMessages()
    {
        // Read even without a club; otherwise the last messages of the old club would appear in the next club's chat.
        if (Listener.GetEventsOfType<ChatMessageEvent>() is not { Length: > 0 } received || !_club.Exist) return;
        var wasRead = !HasNewMessages;
        _room ??= _club.CurrentClubDetails!.Tag; // the first history may still be loading
        Messages = Merge(Messages, received.Select(message => new ChatMessage(message.Sender, message.SentAt, message.Text)));
        if (wasRead && Array.TrueForAll(received, static message => message.Sender == PlayerId)) MarkReadLastMessage(); // the player knows what they wrote
        Screens.ReportChange();
    }

    /// <summary>Joins two lists without duplicates. A message may arrive both live and with the history, with times of different precision.</summary>
    private static List<ChatMessage> Merge(IEnumerable<ChatMessage> first, IEnumerable<ChatMessage> then)
    {
        List<ChatMessage> all = [.. first];
        foreach (var message in then)
            if (!all.Exists(known => IsSame(known, message))) all.Add(message);
        return all;
    }

    /// <summary>Compares without times, which differ if a clock was corrected.</summary>
    private static bool StartsWith(IReadOnlyList<ChatMessage> messages, IReadOnlyList<ChatMessage> start) =>
        messages.Take(start.Count).Select(static message => (message.Sender, message.Text)).SequenceEqual(start.Select(static message => (message.Sender, message.Text)));

    private static bool IsSame(ChatMessage first, ChatMessage second) =>
        first.Sender == second.Sender && first.Text == second.Text && (first.SentAt - second.SentAt).Duration() < TimeTolerance;
}
