/*
 * Opens as ComingTemplate's placeholder page, titled "Car Customize Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class CarCustomizeScreen : BaseScreen<CarCustomizeScreen>
{
    [Address("Screens/CarCustomizeScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CarCustomizeScreen());
}
