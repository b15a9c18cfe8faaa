/*
 * Ties its address to a template that ComingTemplate makes from a new instance.
 */
using Vantra;

namespace QVX.UI;

public sealed class PvpDuelsMatchingScreen : BaseScreen<PvpDuelsMatchingScreen>
{
    [Address("Screens/PvpDuelsMatchingScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new PvpDuelsMatchingScreen());
}
