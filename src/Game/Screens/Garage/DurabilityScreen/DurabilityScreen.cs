/*
 * Opens as ComingTemplate's placeholder page, titled "Durability Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class DurabilityScreen : BaseScreen<DurabilityScreen>
{
    [Address("Screens/DurabilityScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new DurabilityScreen());
}
