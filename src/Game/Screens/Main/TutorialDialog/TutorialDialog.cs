/*
 * Opens as ComingTemplate's placeholder page, titled "Tutorial Dialog".
 */
using Vantra;

namespace QVX.UI;

public sealed class TutorialDialog : BaseScreen<TutorialDialog>
{
    [Address("Screens/TutorialDialog")]
    private static SceneObject Template() => ComingTemplate.Make(new TutorialDialog());
}
