/*
 * Opens as ComingTemplate's placeholder page, titled "Club Info Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class ClubInfoPopup : BaseScreen<ClubInfoPopup>
{
    [Address("Screens/ClubInfoPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new ClubInfoPopup());
}
