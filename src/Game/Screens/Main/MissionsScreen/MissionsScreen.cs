/*
 * Opens as ComingTemplate's placeholder page, titled "Missions Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class MissionsScreen : BaseScreen<MissionsScreen>
{
    [Address("Screens/MissionsScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new MissionsScreen());
}
