/*
 * Opens as ComingTemplate's placeholder page, titled "NFTInventory Screen", since only a
 * lower-case letter before a capital is split.
 */
using Vantra;

namespace QVX.UI;

public sealed class NFTInventoryScreen : BaseScreen<NFTInventoryScreen>
{
    [Address("Screens/NFTInventoryScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new NFTInventoryScreen());
}
