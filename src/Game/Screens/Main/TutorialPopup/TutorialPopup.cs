/*
 * Opens as ComingTemplate's placeholder page, titled "Tutorial Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class TutorialPopup : BaseScreen<TutorialPopup>
{
    [Address("Screens/TutorialPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new TutorialPopup());
}
