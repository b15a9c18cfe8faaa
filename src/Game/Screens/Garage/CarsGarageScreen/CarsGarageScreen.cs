/*
 * Opens as ComingTemplate's placeholder page, titled "Cars Garage Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class CarsGarageScreen : BaseScreen<CarsGarageScreen>
{
    [Address("Screens/CarsGarageScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CarsGarageScreen());
}
