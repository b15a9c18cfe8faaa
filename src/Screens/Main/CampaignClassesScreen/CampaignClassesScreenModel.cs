using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

public sealed class CampaignClassesScreenModel
{
    public CarStateObject? CurrentCar { get; set; }
    public IReadOnlyList<CampaignClassTileModel> Classes { get; set; } = [];

    /// <summary>Of the car that the next race asks for, where the player sits in another.</summary>
    public CarClassBalance? WantedCarClass { get; set; }
}
