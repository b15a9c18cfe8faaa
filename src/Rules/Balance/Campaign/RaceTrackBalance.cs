using QVX;
using QVX.SerializationData.Balance;

namespace SerializationData.Balance.Impl.Campaign;

public sealed class RaceTrackBalance : BaseBalance
{
    public string SceneName { get; set; } = null!;
    public string TitleId { get; set; } = null!;
    public bool IsWet { get; set; }
    public Distance Distance { get; set; }

    protected override void Import()
    {
        SceneName = this.ImportString(nameof(SceneName));
        TitleId = this.ImportString(nameof(TitleId));
        IsWet = this.ImportBool(nameof(IsWet));
        Distance = this.ImportEnum<Distance>(nameof(Distance));
    }
}
