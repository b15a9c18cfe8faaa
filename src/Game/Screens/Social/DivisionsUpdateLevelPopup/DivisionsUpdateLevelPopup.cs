/*
 * Opens as ComingTemplate's placeholder page, titled "Divisions Update Level Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class DivisionsUpdateLevelPopup : BaseScreen<DivisionsUpdateLevelPopup>
{
    [Address("Screens/DivisionsUpdateLevelPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new DivisionsUpdateLevelPopup());
}
