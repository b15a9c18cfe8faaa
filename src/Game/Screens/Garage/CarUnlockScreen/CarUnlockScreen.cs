/*
 * Opens as ComingTemplate's placeholder page, titled "Car Unlock Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class CarUnlockScreen : BaseScreen<CarUnlockScreen>
{
    [Address("Screens/CarUnlockScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CarUnlockScreen());
}
