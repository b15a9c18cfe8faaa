using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Covers the way into and out of a race, with something to read.</summary>
public sealed class LoadingScreen : BaseScreen<LoadingScreen>
{
    private const int Backgrounds = 6;

    [Authored] public Localized Tip { get; set; } = null!;
    [Authored] public NightLights Background { get; set; } = null!;

    protected override void OnEnable()
    {
        Tip.Set(LoadingTips.GetRandomKey());
        Background.Seed = Chance.Shared.Below(Backgrounds);
    }

    [Address("Screens/LoadingScreen")]
    private static SceneObject Template()
    {
        var tip = new Localized();
        var background = new NightLights();
        return Motion.Screen(new("Loading")
        {
            new LoadingScreen { Options = { DontProceedBackButton = true, DontHideInTheStack = true }, Tip = tip, Background = background },
            new SceneObject("lights") { Place.Fill(), background },
            new SceneObject("waiting") { Place.OnScreen(64, 824, 64, 48), new Waiting() },
            new SceneObject("tip")
            {
                Place.OnScreen(64, 904, 1100, 112),
                new Label { Role = Style.PopupBody, Wraps = true, Align = Align.TopLeft },
                tip,
            },
        });
    }
}

/// <summary>What a new driver may not know.</summary>
public static class LoadingTips
{
    private const int Count = 19;

    public static string GetRandomKey() => $"lbl_tip_{Chance.Shared.Below(Count) + 1}";
    public static string GetRandomHint() => Locales.Localize(GetRandomKey());
}
