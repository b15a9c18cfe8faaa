using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A dark screen that covers a change of 3D scenes.</summary>
public sealed class TransitionScreen : BaseScreen<TransitionScreen>
{
    private const float ShowSeconds = .08f, HideSeconds = .24f;

    /// <summary>Completes when the old scene is fully covered.</summary>
    public static Task Show() => Open();

    [Address("Screens/TransitionScreen")]
    private static SceneObject Template() => new("Transition")
    {
        new TransitionScreen { Options = { DontProceedBackButton = true, DontHideInTheStack = true } },
        new UiGroup(),
        new Planimator { States = { Motion.State(ShowAnimation, Motion.Fade("", seconds: ShowSeconds)), Motion.State("", Motion.Fade("")).Reversed(HideAnimation, HideSeconds) } },
        new SceneObject("night") { Place.Fill(), new Panel { Role = BoxStyle.Flat(Style.Night) } },
        new SceneObject("waiting") { Place.Middle(120, 48), new LoadingIndicator { Delay = .6f } },
    };
}
