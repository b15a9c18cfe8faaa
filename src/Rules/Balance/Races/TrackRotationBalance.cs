using SerializationData.Balance.Impl.Campaign;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>
/// A track that is used for a part of the day. The records follow each other in the order of their names, starting at midnight UTC.
/// </summary>
public sealed class TrackRotationBalance : BaseBalance
{
    public RaceTrackBalance Track { get; set; } = null!;
    public TimeSpan Duration { get; set; }
}
