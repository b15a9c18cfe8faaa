using SerializationData.Balance.Impl.Campaign;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>A track that is raced for a part of the day. The records take turns in the order of their names, from midnight UTC.</summary>
public sealed class TrackRotationBalance : BaseBalance
{
    public RaceTrackBalance Track { get; set; } = null!;
    public TimeSpan Duration { get; set; }
}
