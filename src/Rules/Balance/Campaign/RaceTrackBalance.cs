using QVX;
using QVX.SerializationData.Balance;

namespace SerializationData.Balance.Impl.Campaign;

public sealed class RaceTrackBalance : BaseBalance
{
    public string SceneName { get; set; } = null!;
    public string TitleId { get; set; } = null!;
    public bool IsWet { get; set; }
    public Distance Distance { get; set; }
}
