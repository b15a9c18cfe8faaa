/*
 * Opens as ComingTemplate's placeholder page, titled "Test Drive Settings Popup".
 */
using Vantra;

namespace QVX.UI;

public sealed class TestDriveSettingsPopup : BaseScreen<TestDriveSettingsPopup>
{
    [Address("Screens/TestDriveSettingsPopup")]
    private static SceneObject Template() => ComingTemplate.Make(new TestDriveSettingsPopup());
}
