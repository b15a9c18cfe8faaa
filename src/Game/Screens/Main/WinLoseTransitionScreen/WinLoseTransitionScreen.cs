/*
 * Opens as ComingTemplate's placeholder page, titled "Win Lose Transition Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class WinLoseTransitionScreen : BaseScreen<WinLoseTransitionScreen>
{
    [Address("Screens/WinLoseTransitionScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new WinLoseTransitionScreen());
}
