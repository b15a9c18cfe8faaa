/*
 * Opens as ComingTemplate's placeholder page, titled "Divisions Info Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class DivisionsInfoPopup : BaseScreen<DivisionsInfoPopup>
{
    [Address("Screens/DivisionsInfoPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new DivisionsInfoPopup());
}
