using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The first picture of the game, until it knows its player.</summary>
public sealed class SplashScreen : BaseScreen<SplashScreen>
{
    /// <summary>The street, blurred. A start shows it before there is a screen.</summary>
    public const string Ground = "Pictures/Street";

    private readonly Label _applicationVersionLabel = new() { Role = Style.Note, Color = Style.QuietText };
    private readonly Label _playerIdLabel = new() { Role = Style.Note, Color = Style.QuietText, Align = Align.MiddleRight };

    public string Version { get; set; } = AppInfo.Version;

    /// <summary>Who has signed in; support asks for it.</summary>
    public void ShowPlayer(string id) => _playerIdLabel.Text = id;

    protected override void OnEnable() => _applicationVersionLabel.Text = Version;

    /// <summary>Comes at once, without a movement: it is the first thing that is seen. It fades when the game is there.</summary>
    [Address("Screens/SplashScreen")]
    private static SceneObject Template() => new SplashScreen { Options = { DontProceedBackButton = true, DontHideInTheStack = true } }.Build();

    private SceneObject Build() => new("Splash")
    {
        this,
        new UiGroup(),
        new Planimator { States = { Motion.State(ShowAnimation), Motion.State("", Motion.Fade("")).Reversed(HideAnimation, .3f) } },
        new SceneObject("street") { Place.Fill(), new Photograph { Address = Ground } },
        GameTitle.Build(),
        new SceneObject("waiting") { Place.OnScreen(70, 608, 120, 48), new Waiting() },
        new SceneObject("version") { Place.OnScreen(64, 992, 300, 24), _applicationVersionLabel },
        new SceneObject("player") { Place.OnScreen(1256, 992, 600, 24), _playerIdLabel },
    };
}
