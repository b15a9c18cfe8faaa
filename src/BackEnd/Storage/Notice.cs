namespace QVX.BackEnd;

public enum NoticeKind
{
    /// <summary>A file could not be read; it was set aside, and the last good copy of it is used.</summary>
    Damaged,

    /// <summary>A later version of the game wrote the file; it was set aside, and waits for that version.</summary>
    Newer,
}

/// <summary>A problem with stored files that the player should know about.</summary>
/// <param name="File">The file that was set aside, by its new name.</param>
/// <param name="UsedFile">The file that is used instead; null if the player starts from scratch.</param>
public sealed record Notice(NoticeKind Kind, string File, string? UsedFile);
