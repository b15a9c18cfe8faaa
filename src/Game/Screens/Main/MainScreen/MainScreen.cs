/*
 * Opens as ComingTemplate's placeholder page, with the home scene as its additive scene.
 */
using Vantra;

namespace QVX.UI;

public sealed class MainScreen : BaseScreen<MainScreen>
{
    [Address("Screens/MainScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new MainScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName } });
}
