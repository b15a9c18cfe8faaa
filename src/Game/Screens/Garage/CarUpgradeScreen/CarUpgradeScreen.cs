/*
 * Opens as ComingTemplate's placeholder page, titled "Car Upgrade Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class CarUpgradeScreen : BaseScreen<CarUpgradeScreen>
{
    [Address("Screens/CarUpgradeScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CarUpgradeScreen());
}
