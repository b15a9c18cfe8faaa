/*
 * Opens as ComingTemplate's placeholder page, titled "Car Dealer Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class CarDealerScreen : BaseScreen<CarDealerScreen>
{
    [Address("Screens/CarDealerScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new CarDealerScreen());
}
