/*
 * Opens as ComingTemplate's placeholder page, titled "Shop Random Box Confirm Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class ShopRandomBoxConfirmPopup : BaseScreen<ShopRandomBoxConfirmPopup>
{
    [Address("Screens/ShopRandomBoxConfirmPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new ShopRandomBoxConfirmPopup());
}
