namespace QVX.UI;

/// <summary>The part of the club's chat that the hall shows: its end, and as much before it as the player has asked for.</summary>
public sealed class ClubHallModel
{
    /// <summary>Place of the first shown message among all; -1 while there is none.</summary>
    public int StartChatMessageIndex { get; set; } = -1;

    public List<ChatItemModel> ChatMessages { get; } = [];

    /// <summary>Goes up when the messages are other ones.</summary>
    public int Chat { get; set; }

    /// <summary>Older messages are on their way.</summary>
    public bool IsLoadingHistory { get; set; }

    /// <summary>Place of the next message to come.</summary>
    public int End => Math.Max(StartChatMessageIndex, 0) + ChatMessages.Count;
}

/// <param name="IsOwn">The player wrote it.</param>
public sealed record ChatItemModel(string SenderId, string Name, DateTime SentAt, string Text, bool IsOwn);
