/*
 * Opens as ComingTemplate's placeholder page, titled "Club Edit Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class ClubEditScreen : BaseScreen<ClubEditScreen>
{
    [Address("Screens/ClubEditScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new ClubEditScreen());
}
