/*
 * Registers a template for this popup, which ComingTemplate makes from a new instance.
 */
using Vantra;

namespace QVX.UI;

public sealed class NftWorkshopInfoPopup : BaseScreen<NftWorkshopInfoPopup>
{
    [Address("Screens/NftWorkshopInfoPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new NftWorkshopInfoPopup());
}
