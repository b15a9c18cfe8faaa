/*
 * Opens as ComingTemplate's placeholder page, titled "Shop Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class ShopScreen : BaseScreen<ShopScreen>
{
    [Address("Screens/ShopScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new ShopScreen());
}
