/*
 * Supplies its address with a template made by ComingTemplate from a new instance.
 */
using Vantra;

namespace QVX.UI;

public sealed class PvpStartScreen : BaseScreen<PvpStartScreen>
{
    [Address("Screens/PvpStartScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new PvpStartScreen());
}
