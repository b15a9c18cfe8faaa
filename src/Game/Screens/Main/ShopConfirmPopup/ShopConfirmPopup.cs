/*
 * Opens as ComingTemplate's placeholder page, titled "Shop Confirm Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class ShopConfirmPopup : BaseScreen<ShopConfirmPopup>
{
    [Address("Screens/ShopConfirmPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new ShopConfirmPopup());
}
