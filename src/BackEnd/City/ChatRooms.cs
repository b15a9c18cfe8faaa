using Newtonsoft.Json;
using QVX.Cloud.Shared.Data.Club;

namespace QVX.BackEnd;

/// <summary>The clubs' chat rooms.</summary>
internal sealed class ChatRooms(BackEndCore core)
{
    private const string QueuePrefix = "chat-";
    private const int Kept = 200;
    private const int MaxLength = 500;
    private const int MaxMessages = 5;

    private static readonly TimeSpan Burst = TimeSpan.FromSeconds(5);

    public static string GetQueue(string playerId) => QueuePrefix + playerId;

    /// <summary>The player whose queue it is, be it that of his chat or that of his game.</summary>
    public static string GetListener(string queue) => queue.StartsWith(QueuePrefix, StringComparison.Ordinal) ? queue[QueuePrefix.Length..] : queue;

    /// <summary>The game enters a room before its player is in the club. There is nothing to read for him yet.</summary>
    public static void Enter(string? room)
    {
        if (room is not { Length: >= 2 and <= 5 } || !room.All(char.IsAsciiLetterOrDigit)) throw new RefusedException($"{room} is no club's room.");
    }

    public ChatMessage[] Read(PlayerRequest request, string? room) => room is not null && IsMember(request, room)
        ? core.Talk.Read(chat => chat.Rooms.TryGetValue(room, out var messages) ? messages.ToArray() : [])
        : [];

    public void Say(PlayerRequest request, string? room, string? text)
    {
        text = text?.Trim();
        if (room is null || !IsMember(request, room)) throw new RefusedException("Only members write in a club's room.");
        if (string.IsNullOrEmpty(text) || text.Length > MaxLength || text.Any(char.IsControl)) throw new RefusedException($"A message is a line of 1 to {MaxLength} characters.");

        var message = new ChatMessage(request.PlayerId, request.Now, text);
        core.Talk.ChangeSoon(request.Now, chat =>
        {
            if (!chat.Rooms.TryGetValue(room, out var messages)) messages = [];
            if (messages.Count(other => other.Sender == request.PlayerId && request.Now - other.SentAt < Burst) >= MaxMessages)
                throw new RefusedException("Not so fast.");
            chat.Rooms[room] = [.. messages.TakeLast(Kept - 1), message];
        });
        foreach (var member in core.City.Read(city => city.Clubs.GetValueOrDefault(room)?.Members.Select(member => member.Id!).ToArray() ?? [])) core.Events.Append(GetQueue(member), ToEvent(message));
    }

    public void Clear(PlayerRequest request, string? room)
    {
        if (room is null || core.City.Read(city => city.Clubs.GetValueOrDefault(room)?.Details?.OwnerId) != request.PlayerId)
            throw new RefusedException("Only the owner empties a club's room.");
        Forget(room, request.Now);
    }

    /// <summary>The club is gone, or wants to begin anew.</summary>
    public void Forget(string room, DateTime now) => core.Talk.ChangeSoon(now, chat => chat.Rooms.Remove(room));

    /// <summary>For a new club. What an earlier one of its tag has said is gone before, or a crash would bring it back.</summary>
    public void Prepare(string room, DateTime now)
    {
        Forget(room, now);
        core.Talk.Flush();
    }

    private bool IsMember(PlayerRequest request, string room) => core.Clubs.FindTagOf(request.PlayerId) == room;

    private static string ToEvent(ChatMessage message) => JsonConvert.SerializeObject(new
    {
        message.SentAt,
        Type = "ChatMessage",
        Payload = JsonConvert.SerializeObject(new { message.Sender, message.SentAt, message.Text }),
    });
}
