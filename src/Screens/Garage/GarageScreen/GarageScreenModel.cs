using QVX.Cloud.Shared.Data;

namespace QVX.UI;

public sealed class GarageScreenModel
{
    /// <summary>Null for who has none yet: all that is left then is the way to the dealer.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool HasAnyAvailableUpgradesForPurchase { get; set; }
}
