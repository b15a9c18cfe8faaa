using QVX.Serialization;

namespace QVX.Cloud.Shared.Data.Club;

[Record]
public sealed class ClubDetails
{
    public string Name { get; set; } = "";

    /// <summary>The id of the club in remote calls.</summary>
    public string Tag { get; set; } = "";

    public string Description { get; set; } = "";

    /// <summary>The name of the icon's record.</summary>
    public string Icon { get; set; } = "";

    public string OwnerId { get; set; } = "";
    public int MembersCount { get; set; }
    public int Level { get; set; }
    public int Tier { get; set; }
    public int Points { get; set; }
    public DateTime UpdatedAt { get; set; }
    public DateTime CreatedAt { get; set; }
}

[Record]
public enum ClubRole
{
    None = 0,
    Owner = 1,
    Member = 2,
}

/// <param name="id">The member's player id.</param>
[Record]
public sealed class ClubMemberDetails(string? id, ClubRole role)
{
    public string? Id { get; set; } = id;
    public string? Name { get; set; }
    public ClubRole Role { get; set; } = role;
    public DateTime JoinAt { get; set; }
    public DateTime LeaveAt { get; set; }
}

[Record]
public sealed class ChatMessage
{
    public ChatMessage() { }
    public ChatMessage(string? sender, DateTime sentAt, string? text) => (Sender, SentAt, Text) = (sender, sentAt, text);

    /// <summary>The author's player id.</summary>
    public string? Sender { get; set; }

    public DateTime SentAt { get; set; }
    public string? Text { get; set; }
}
