/*
 * Opens as ComingTemplate's placeholder page, titled "Club Join Create Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class ClubJoinCreateScreen : BaseScreen<ClubJoinCreateScreen>
{
    [Address("Screens/ClubJoinCreateScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new ClubJoinCreateScreen());
}
