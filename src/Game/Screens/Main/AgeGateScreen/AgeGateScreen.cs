/*
 * Opens as ComingTemplate's placeholder page, titled "Age Gate Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class AgeGateScreen : BaseScreen<AgeGateScreen>
{
    [Address("Screens/AgeGateScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new AgeGateScreen());
}
