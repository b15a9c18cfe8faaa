using Newtonsoft.Json;
using QVX.Cloud.Shared.Data.Club;

namespace QVX.BackEnd;

/// <summary>The clubs' chat rooms.</summary>
internal sealed class ChatRooms(BackEndCore core)
{
    private const string QueuePrefix = "chat-";
    private const int KeptMessages = 200;
    private const int MaxLength = 500;
    private const int MaxPerBurst = 5;

    private static readonly TimeSpan BurstWindow = TimeSpan.FromSeconds(5);

    public static string GetQueue(string playerId) => QueuePrefix + playerId;

    /// <summary>Returns the player who owns a queue, whether it carries chat or game events.</summary>
    public static string GetQueueOwner(string queue) => queue.StartsWith(QueuePrefix, StringComparison.Ordinal) ? queue[QueuePrefix.Length..] : queue;

    /// <summary>Validates a room's name. Does not require membership: the client enters the room before the player has joined the club.</summary>
    public static void Enter(string? room)
    {
        if (room is not { Length: >= 2 and <= 5 } || !room.All(char.IsAsciiLetterOrDigit)) throw new RefusedException($"\"{room}\" is not the name of a club's chat room.");
    }

    public ChatMessage[] Read(PlayerRequest request, string? room) => room is not null && IsMember(request, room)
        ? core.ChatLog.Read(chat => chat.Rooms.TryGetValue(room, out var messages) ? messages.ToArray() : [])
        : [];

    public void Say(PlayerRequest request, string? room, string? text)
    {
        text = text?.Trim();
        if (room is null || !IsMember(request, room)) throw new RefusedException("Only members can write in a club's chat room.");
        if (string.IsNullOrEmpty(text) || !PlayerText.Fits(text, MaxLength) || text.Any(char.IsControl)) throw new RefusedException($"A message must be a single line of 1 to {MaxLength} characters.");

        var message = new ChatMessage(request.PlayerId, request.Now, text);
        core.ChatLog.ChangeAndSaveLater(request.Now, chat =>
        {
            if (!chat.Rooms.TryGetValue(room, out var messages)) messages = [];
            if (messages.Count(other => other.Sender == request.PlayerId && request.Now - other.SentAt < BurstWindow) >= MaxPerBurst)
                throw new RefusedException($"Too many messages: at most {MaxPerBurst} are allowed in {BurstWindow.TotalSeconds} s.");
            chat.Rooms[room] = [.. messages.TakeLast(KeptMessages - 1), message];
        });
        foreach (var member in core.City.Read(city => city.Clubs.GetValueOrDefault(room)?.Members.Select(member => member.Id!).ToArray() ?? [])) core.Events.Append(GetQueue(member), ToEvent(message));
    }

    public void Clear(PlayerRequest request, string? room)
    {
        if (room is null || core.City.Read(city => city.Clubs.GetValueOrDefault(room)?.Details?.OwnerId) != request.PlayerId)
            throw new RefusedException("Only the owner can clear a club's chat room.");
        Forget(room, request.Now);
    }

    /// <summary>Deletes a room's messages, when the club is closed or its owner clears the room.</summary>
    public void Forget(string room, DateTime now) => core.ChatLog.ChangeAndSaveLater(now, chat => chat.Rooms.Remove(room));

    /// <summary>Empties the room for a new club, and saves at once. Otherwise a crash could restore messages of an earlier club with its tag.</summary>
    public void Prepare(string room, DateTime now)
    {
        Forget(room, now);
        core.ChatLog.Flush();
    }

    private bool IsMember(PlayerRequest request, string room) => core.Clubs.FindTagOf(request.PlayerId) == room;

    private static string ToEvent(ChatMessage message) => JsonConvert.SerializeObject(new
    {
        message.SentAt,
        Type = "ChatMessage",
        Payload = JsonConvert.SerializeObject(new { message.Sender, message.SentAt, message.Text }),
    });
}
