/*
 * Opens as ComingTemplate's placeholder page, titled "Tuning Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class TuningScreen : BaseScreen<TuningScreen>
{
    [Address("Screens/TuningScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new TuningScreen());
}
