/*
 * Opens as ComingTemplate's placeholder page, titled "Club Workshop Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class ClubWorkshopScreen : BaseScreen<ClubWorkshopScreen>
{
    [Address("Screens/ClubWorkshopScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new ClubWorkshopScreen());
}
