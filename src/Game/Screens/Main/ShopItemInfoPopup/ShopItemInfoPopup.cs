/*
 * Opens as ComingTemplate's placeholder page, titled "Shop Item Info Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class ShopItemInfoPopup : BaseScreen<ShopItemInfoPopup>
{
    [Address("Screens/ShopItemInfoPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new ShopItemInfoPopup());
}
