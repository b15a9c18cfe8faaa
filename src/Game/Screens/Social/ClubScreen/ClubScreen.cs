/*
 * Opens as ComingTemplate's placeholder page, titled "Club Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class ClubScreen : BaseScreen<ClubScreen>
{
    [Address("Screens/ClubScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new ClubScreen());
}
