using Vantra;

namespace QVX.UI;

public sealed class LoginScreen : BaseScreen<LoginScreen>
{
    [Address("Screens/LoginScreen")]
    private static SceneObject Template() => ComingTemplate.Make(new LoginScreen());
}
