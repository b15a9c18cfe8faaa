/*
 * Gives ComingTemplate a new instance of this popup and offers the result at its address.
 */
using Vantra;

namespace QVX.UI;

public sealed class PvpDuelsExitConfirmationPopup : BaseScreen<PvpDuelsExitConfirmationPopup>
{
    [Address("Screens/PvpDuelsExitConfirmationPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new PvpDuelsExitConfirmationPopup());
}
