namespace QVX.BackEnd;

public enum NoticeKind
{
    /// <summary>A file could not be read; it was set aside, and the last good copy of it is used.</summary>
    Damaged,

    /// <summary>A later version of the game wrote the file; it was set aside, and waits for that version.</summary>
    Newer,
}

/// <summary>Something that whoever plays should know of the stored files.</summary>
/// <param name="File">What was set aside, under its new name.</param>
/// <param name="UsedFile">What is used instead; null for a new beginning.</param>
public sealed record Notice(NoticeKind Kind, string File, string? UsedFile);
