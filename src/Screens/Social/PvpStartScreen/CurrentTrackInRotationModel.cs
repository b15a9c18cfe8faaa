using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

/// <summary>The track on which duels are raced at present.</summary>
public sealed class CurrentTrackInRotationModel
{
    public CurrentTrackInRotationModel() => Update();

    public TrackRotationBalance Balance { get; private set; } = null!;

    /// <summary>Localization key.</summary>
    public string TrackTitle => Balance.Track.TitleId;
    public Distance Distance => Balance.Track.Distance;

    /// <summary>When the next track takes its turn.</summary>
    public DateTime End { get; private set; }
    public TimeSpan EndsIn => End - Services.GetTime();

    public void Update() => (Balance, End) = Services.Balance.GetCurrentRotationAndEndTime(Services.GetTime());
}
