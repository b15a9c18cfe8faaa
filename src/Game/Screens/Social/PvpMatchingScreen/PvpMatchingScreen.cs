/*
 * Has ComingTemplate make the template for its address from a new instance.
 */
using Vantra;

namespace QVX.UI;

public sealed class PvpMatchingScreen : BaseScreen<PvpMatchingScreen>
{
    [Address("Screens/PvpMatchingScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new PvpMatchingScreen());
}
