/*
 * Opens as ComingTemplate's placeholder page, titled "Settings Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class SettingsScreen : BaseScreen<SettingsScreen>
{
    [Address("Screens/SettingsScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new SettingsScreen());
}
