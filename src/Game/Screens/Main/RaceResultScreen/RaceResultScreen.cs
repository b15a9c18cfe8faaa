/*
 * Opens as ComingTemplate's placeholder page, titled "Race Result Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class RaceResultScreen : BaseScreen<RaceResultScreen>
{
    [Address("Screens/RaceResultScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new RaceResultScreen());
}
