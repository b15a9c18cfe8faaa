using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl.Rewards;

namespace QVX.UI;

public sealed class PvpStartScreenModel
{
    /// <summary>Null for who has none.</summary>
    public CarStateObject? Car { get; set; }
    public RaceModeModel? Race { get; set; }
    public CurrentTrackInRotationModel? CurrentTrack { get; set; }
    public RewardBalance? Reward { get; set; }
}
