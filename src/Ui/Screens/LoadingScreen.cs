using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Covers scene changes before and after a race, and shows a tip.</summary>
public sealed class LoadingScreen : BaseScreen<LoadingScreen>
{
    private const int PictureCount = 6;
    private const double ReadingSeconds = 2;

    private static readonly TextStyle TipText = new(46, 700, 75);

    private double _shownSince;

    private Localized _tip = null!;
    private CroppedPicture _background = null!;

    /// <summary>Completes when the player has had time to read the tip, or at once when none is shown.</summary>
    public static async Task WaitForReadingTime()
    {
        while (Screens.IsInStack<LoadingScreen>() && GameTime.UnscaledNow < Screen._shownSince + ReadingSeconds) await Frame.Next();
    }

    protected override void OnEnable()
    {
        _shownSince = GameTime.UnscaledNow;
        _tip.Set(LoadingTips.GetRandomKey());
        _background.Address = $"Pictures/Loading/{VisualRandom.Shared.Below(PictureCount) + 1}";
    }

    [Address("Screens/LoadingScreen")]
    private static SceneObject Template() => new LoadingScreen { Options = { DontProceedBackButton = true, DontHideInTheStack = true, CoversFirst = true } }.Build();

    private SceneObject Build()
    {
        _tip = new Localized();
        _background = new CroppedPicture { Address = "Pictures/Loading/1" };
        return Motion.Screen(new("Loading")
        {
            this,
            new SceneObject("strip") { Place.Fill(), _background },
            new SceneObject("night")
            {
                Place.Fill(top: 540),
                new Gradient { IsUpright = true, First = Style.Night.WithAlpha(0), Second = Style.Night.WithAlpha(.94f) },
            },
            new SceneObject("caption") { Place.OnScreen(64, 776, 800, 28, Align.BottomLeft), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_loading_tip") },
            new SceneObject("tip") { Place.OnScreen(64, 816, 1240, 176, Align.BottomLeft), new Label { Role = TipText, Wraps = true, Align = Align.TopLeft }, _tip },
            new SceneObject("waiting") { Place.OnScreen(1736, 944, 120, 48), new LoadingIndicator() },
        });
    }
}

/// <summary>Tips for new players.</summary>
public static class LoadingTips
{
    private const int Count = 19;
    private const string FirstPreference = "tip.shift.read";

    /// <summary>Returns the tip about shifting the first time, since the player is about to drive, and random ones after that.</summary>
    public static string GetRandomKey()
    {
        var isFirst = !AppData.Preferences.Has(FirstPreference);
        if (isFirst) AppData.Preferences.Set(FirstPreference, 1);
        return $"lbl_tip_{(isFirst ? 0 : VisualRandom.Shared.Below(Count)) + 1}";
    }

    public static string GetRandomHint() => Locales.Localize(GetRandomKey());
}
