/*
 * Opens as ComingTemplate's placeholder page, titled "Divisions Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class DivisionsScreen : BaseScreen<DivisionsScreen>
{
    [Address("Screens/DivisionsScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new DivisionsScreen());
}
