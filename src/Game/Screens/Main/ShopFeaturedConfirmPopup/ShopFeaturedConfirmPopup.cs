/*
 * Opens as ComingTemplate's placeholder page, titled "Shop Featured Confirm Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class ShopFeaturedConfirmPopup : BaseScreen<ShopFeaturedConfirmPopup>
{
    [Address("Screens/ShopFeaturedConfirmPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new ShopFeaturedConfirmPopup());
}
