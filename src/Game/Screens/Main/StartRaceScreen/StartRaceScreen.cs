/*
 * Opens as ComingTemplate's placeholder page, titled "Start Race Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class StartRaceScreen : BaseScreen<StartRaceScreen>
{
    [Address("Screens/StartRaceScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new StartRaceScreen());
}
