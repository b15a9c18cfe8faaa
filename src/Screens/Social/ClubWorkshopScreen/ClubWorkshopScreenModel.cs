using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;

namespace QVX.UI;

public sealed class ClubWorkshopScreenModel
{
    public CarStateObject? CurrentCar { get; set; }
    public ClubDetails? Club { get; set; }
}
