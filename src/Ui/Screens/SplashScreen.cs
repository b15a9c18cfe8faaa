using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The first picture of the game, until it knows its player.</summary>
public sealed class SplashScreen : BaseScreen<SplashScreen>
{
    public const string GameTitle = "Quarter to Midnight";

    private static readonly TextStyle NameText = new(132, 900, 75, -.015f, Capitals: true);

    [Authored(Optional = true)] public Label? ApplicationVersionLabel { get; set; }
    [Authored(Optional = true)] public Label? PlayerIdLabel { get; set; }

    /// <summary>Who has signed in; support asks for it.</summary>
    public void ShowPlayer(string id)
    {
        if (PlayerIdLabel is { } label) label.Text = id;
    }

    protected override void OnEnable()
    {
        if (ApplicationVersionLabel is { } label) label.Text = AppInfo.Version;
    }

    [Address("Screens/SplashScreen")]
    private static SceneObject Template()
    {
        var version = new Label { Role = Style.Note, Color = Style.QuietText };
        var player = new Label { Role = Style.Note, Color = Style.QuietText, Align = Align.MiddleRight };
        return Motion.Screen(new("Splash")
        {
            new SplashScreen { Options = { DontProceedBackButton = true, DontHideInTheStack = true }, ApplicationVersionLabel = version, PlayerIdLabel = player },
            new SceneObject("lights") { Place.Fill(), new NightLights { Seed = 3 } },
            new SceneObject("name") { Place.OnScreen(160, 216, 1600, 160, Align.Center), new Label { Text = GameTitle, Role = NameText, Align = Align.Center } },
            new SceneObject("waiting") { Place.OnScreen(900, 900, 120, 48), new Waiting() },
            new SceneObject("version") { Place.OnScreen(64, 992, 300, 24), version },
            new SceneObject("player") { Place.OnScreen(1256, 992, 600, 24), player },
        });
    }
}
