namespace QVX.UI;

public sealed class PvpMatchingScreenModel
{
    public DateTimeOffset TimeStart { get; set; }

    /// <summary>Null while one is looked for.</summary>
    public DuelRival? Opponent { get; set; }
    public bool IsMatched => Opponent is not null;

    /// <summary>The search is being called off, which takes a moment.</summary>
    public bool IsWaitingForCancelMatching { get; set; }

    /// <summary>Nobody waits at the line yet.</summary>
    public bool BackButtonAvailable => !IsMatched && !IsWaitingForCancelMatching;
    public CurrentTrackInRotationModel? Track { get; set; }
}
