namespace QVX.UI;

public sealed class PvpMatchingScreenModel
{
    public DateTimeOffset TimeStart { get; set; }

    /// <summary>Null while one is looked for.</summary>
    public DuelRival? Opponent { get; set; }
    public CurrentTrackInRotationModel? Track { get; set; }
}
