/*
 * Opens as ComingTemplate's placeholder page, titled "Create Club Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class CreateClubPopup : BaseScreen<CreateClubPopup>
{
    [Address("Screens/CreateClubPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new CreateClubPopup());
}
