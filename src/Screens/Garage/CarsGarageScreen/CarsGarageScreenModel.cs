using QVX.Cloud.Shared.Data;

namespace QVX.UI;

public sealed class CarsGarageScreenModel
{
    public List<CarStateObject> Cars { get; set; } = [];

    /// <summary>The one that is looked at; the player still drives his own.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool AvailableSelectCar { get; set; }
    public bool AvailableBuyMoreCar { get; set; }

    /// <summary>The list begins at its start again.</summary>
    public bool ResetScroll { get; set; }
}
