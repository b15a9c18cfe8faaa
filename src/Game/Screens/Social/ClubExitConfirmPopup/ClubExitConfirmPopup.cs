/*
 * Opens as ComingTemplate's placeholder page, titled "Club Exit Confirm Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class ClubExitConfirmPopup : BaseScreen<ClubExitConfirmPopup>
{
    [Address("Screens/ClubExitConfirmPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new ClubExitConfirmPopup());
}
