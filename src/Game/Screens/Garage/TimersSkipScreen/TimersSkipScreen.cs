/*
 * Opens as ComingTemplate's placeholder page, titled "Timers Skip Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class TimersSkipScreen : BaseScreen<TimersSkipScreen>
{
    [Address("Screens/TimersSkipScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new TimersSkipScreen());
}
