using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows that a feature is coming soon, and closes itself.</summary>
public sealed class ComingSoonScreen : BaseScreen<ComingSoonScreen>
{
    private const float VisibleSeconds = 2;

    protected override void Update()
    {
        if (Screens.CurrentScreen == this && Screens.IsInputEnabled && Planimator is { Playing: false }) Close().Forget();
    }

    [Address("Screens/ComingSoonScreen")]
    private static SceneObject Template()
    {
        var show = Motion.State(ShowAnimation, Motion.Fade("night"), Motion.Slide("text", new(0, -32)), Motion.Active("text", true, VisibleSeconds));
        return new("ComingSoon")
        {
            new ComingSoonScreen { Options = { OpenAsPopup = true } },
            new Planimator { States = { show, Motion.State("", Motion.Fade("night"), Motion.Fade("text")).Reversed(HideAnimation, .2f) } },
            new SceneObject("night") { Place.Fill(), new UiGroup(), new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.8f)) } },
            new SceneObject("text") { Place.Middle(1600, 160), new UiGroup(), new Label { Role = Style.MainAction, Align = Align.Center }, new Localized("lbl_coming_soon") },
        };
    }
}
