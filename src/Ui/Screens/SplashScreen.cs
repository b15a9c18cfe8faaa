using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The first screen of the game, shown until the player is signed in.</summary>
public sealed class SplashScreen : BaseScreen<SplashScreen>
{
    /// <summary>The blurred street. Also drawn during the start, before there are screens.</summary>
    public const string BackgroundAddress = "Pictures/Street";

    private readonly Label _applicationVersionLabel = new() { Role = Style.Note, Color = Style.QuietText };
    private readonly Label _playerIdLabel = new() { Role = Style.Note, Color = Style.QuietText, Align = Align.MiddleRight };

    public string Version { get; set; } = AppInfo.Version;

    /// <summary>Shows the id of the signed-in player, which support asks for.</summary>
    public void ShowPlayer(string id) => _playerIdLabel.Text = id;

    protected override void OnEnable() => _applicationVersionLabel.Text = Version;

    /// <summary>Appears without an animation, since it is the first thing the player sees, and fades out at the end.</summary>
    [Address("Screens/SplashScreen")]
    private static SceneObject Template() => new SplashScreen { Options = { DontProceedBackButton = true, DontHideInTheStack = true } }.Build();

    private SceneObject Build() => new("Splash")
    {
        this,
        new UiGroup(),
        new Planimator { States = { Motion.State(ShowAnimation), Motion.State("", Motion.Fade("")).Reversed(HideAnimation, .3f) } },
        new SceneObject("street") { Place.Fill(), new CroppedPicture { Address = BackgroundAddress } },
        GameTitle.Build(),
        new SceneObject("waiting") { Place.OnScreen(70, 608, 120, 48), new LoadingIndicator() },
        new SceneObject("version") { Place.OnScreen(64, 992, 300, 24), _applicationVersionLabel },
        new SceneObject("player") { Place.OnScreen(1256, 992, 600, 24), _playerIdLabel },
    };
}
