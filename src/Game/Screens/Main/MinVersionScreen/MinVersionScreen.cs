/*
 * Opens as ComingTemplate's placeholder page, titled "Min Version Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class MinVersionScreen : BaseScreen<MinVersionScreen>
{
    [Address("Screens/MinVersionScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new MinVersionScreen());
}
