/*
 * Supplies the template for its address, made by ComingTemplate from a new instance.
 */
using Vantra;

namespace QVX.UI;

public sealed class PvpDuelsStartScreen : BaseScreen<PvpDuelsStartScreen>
{
    [Address("Screens/PvpDuelsStartScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new PvpDuelsStartScreen());
}
