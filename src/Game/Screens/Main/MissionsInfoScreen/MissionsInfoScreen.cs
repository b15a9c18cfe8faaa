/*
 * Opens as ComingTemplate's placeholder page, titled "Missions Info Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class MissionsInfoScreen : BaseScreen<MissionsInfoScreen>
{
    [Address("Screens/MissionsInfoScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new MissionsInfoScreen());
}
