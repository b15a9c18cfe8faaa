/*
 * Opens as ComingTemplate's placeholder page, titled "Garage Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class GarageScreen : BaseScreen<GarageScreen>
{
    [Address("Screens/GarageScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new GarageScreen());
}
