using QVX.Cloud.Shared.Data;

namespace QVX.UI;

public sealed class CampaignClassesScreenModel
{
    public CarStateObject? CurrentCar { get; set; }
    public IReadOnlyList<CampaignClassTileModel> Classes { get; set; } = [];

    /// <summary>The class of the next race asks for another car.</summary>
    public bool NeedsOtherCar { get; set; }
}
