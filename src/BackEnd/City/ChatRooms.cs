using System.Collections.Concurrent;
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

    /// <summary>The game enters a room before its player is in the club.</summary>
    private static readonly TimeSpan Visit = TimeSpan.FromSeconds(60);

    private readonly ConcurrentDictionary<(string PlayerId, string Room), DateTime> _guests = [];

    public static string GetQueue(string playerId) => QueuePrefix + playerId;

    /// <summary>The player whose queue it is, be it that of his chat or that of his game.</summary>
    public static string GetListener(string queue) => queue.StartsWith(QueuePrefix, StringComparison.Ordinal) ? queue[QueuePrefix.Length..] : queue;

    public void Enter(PlayerRequest request, string? room)
    {
        if (room is not { Length: >= 2 and <= 5 } || !room.All(char.IsAsciiLetterOrDigit)) throw new RefusedException($"{room} is no club's room.");
        _guests[(request.PlayerId, room)] = request.Now + Visit;
    }

    public void Leave(PlayerRequest request, string? room)
    {
        if (room is not null) _guests.TryRemove((request.PlayerId, room), out _);
    }

    public ChatMessage[] Read(PlayerRequest request, string? room)
    {
        if (room is null || !IsMember(request, room) && !(_guests.TryGetValue((request.PlayerId, room), out var until) && until > request.Now)) return [];
        return core.City.Read(city => city.Rooms.TryGetValue(room, out var messages) ? messages.ToArray() : []);
    }

    public void Say(PlayerRequest request, string? room, string? text)
    {
        text = text?.Trim();
        if (room is null || !IsMember(request, room)) throw new RefusedException("Only members write in a club's room.");
        if (string.IsNullOrEmpty(text) || text.Length > MaxLength) throw new RefusedException($"A message has 1 to {MaxLength} characters.");

        var message = new ChatMessage(request.PlayerId, request.Now, text);
        var members = core.City.Change(city =>
        {
            if (!city.Rooms.TryGetValue(room, out var messages)) messages = [];
            if (messages.Count(other => other.Sender == request.PlayerId && request.Now - other.SentAt < Burst) >= MaxMessages)
                throw new RefusedException("Not so fast.");
            city.Rooms[room] = [.. messages.TakeLast(Kept - 1), message];
            return city.Clubs[room].Members.Select(member => member.Id!).ToArray();
        });
        foreach (var member in members) core.Events.Append(GetQueue(member), ToEvent(message));
    }

    public void Clear(PlayerRequest request, string? room) => core.City.Change(city =>
        room is not null && city.Clubs.TryGetValue(room, out var club) && club.Details?.OwnerId == request.PlayerId
            ? city.Rooms.Remove(room)
            : throw new RefusedException("Only the owner empties a club's room."));

    private bool IsMember(PlayerRequest request, string room) => core.Clubs.FindTagOf(request.PlayerId) == room;

    private static string ToEvent(ChatMessage message) => JsonConvert.SerializeObject(new
    {
        message.SentAt,
        Type = "ChatMessage",
        Payload = JsonConvert.SerializeObject(new { message.Sender, message.SentAt, message.Text }),
    });
}
