/*
 * Opens as ComingTemplate's placeholder page, titled "Divisions Tier Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class DivisionsTierScreen : BaseScreen<DivisionsTierScreen>
{
    [Address("Screens/DivisionsTierScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new DivisionsTierScreen());
}
