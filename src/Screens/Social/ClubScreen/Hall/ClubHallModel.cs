namespace QVX.UI;

/// <summary>The part of the club's chat that the hall shows: the latest messages, and as many older ones as the player has requested.</summary>
public sealed class ClubHallModel
{
    /// <summary>Index of the first shown message in the chat; -1 while there is none.</summary>
    public int StartChatMessageIndex { get; set; } = -1;

    public List<ChatItemModel> ChatMessages { get; } = [];

    /// <summary>Whether the chat has no messages yet; false while that is unknown.</summary>
    public bool IsEmpty { get; set; }

    /// <summary>Incremented when the chat was replaced.</summary>
    public int ChatVersion { get; set; }

    /// <summary>Whether older messages are loading.</summary>
    public bool IsLoadingHistory { get; set; }

    /// <summary>Index of the next message in the chat.</summary>
    public int End => Math.Max(StartChatMessageIndex, 0) + ChatMessages.Count;
}

/// <param name="IsOwn">Whether the player wrote it.</param>
public sealed record ChatItemModel(string SenderId, string Name, DateTime SentAt, string Text, bool IsOwn);
