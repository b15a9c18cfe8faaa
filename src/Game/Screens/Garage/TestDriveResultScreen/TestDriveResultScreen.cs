/*
 * Opens as ComingTemplate's placeholder page, titled "Test Drive Result Screen".
 */
using Vantra;

namespace QVX.UI;

public sealed class TestDriveResultScreen : BaseScreen<TestDriveResultScreen>
{
    [Address("Screens/TestDriveResultScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new TestDriveResultScreen());
}
