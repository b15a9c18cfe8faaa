/*
 * Shows the title page with a single button that leads to the garage. Template makes the button
 * and hands it to the screen, which gives it its action on waking and selects it whenever the
 * screen is enabled.
 */
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The title page, over the player's car on the strip.</summary>
public sealed class LoginScreen : BaseScreen<LoginScreen>
{
    [Authored] public required Button Drive { get; init; }

    protected override void OnWake() => Drive.SetAction(static () => GarageDeepLink.CleanAndGoToGarage().Forget());

    protected override void OnEnable() => GameLoop.Current.Part<Interface>().Select(Drive);

    [Address("Screens/LoginScreen")]
    private static SceneObject Template()
    {
        // Made ahead of the tree because the screen and the "drive" object must hold the same
        // button.
        var drive = new Button { Role = Style.Primary, Icon = Icon.Flag };
        return Motion.Screen(new("Login")
        {
            new LoginScreen { Drive = drive, Options = { DontProceedBackButton = true } },
            new SceneObject("shade") { Place.Fill(), new Gradient { First = Style.Night.WithAlpha(.88f), Second = Style.Night.WithAlpha(0) } },
            GameTitle.Build(),
            new SceneObject("drive") { Place.OnScreen(78, 560, 408, 144), drive, new Localized("lbl_login_drive_btn") },
        });
    }
}
