using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class PvpMatchingScreenTemplate
{
    [Address("Screens/PvpMatchingScreen")]
    private static SceneObject Build()
    {
        DuelStage stage = new();
        Label track = new() { Role = Style.RowTitle, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink };
        return Motion.Screen(stage.Build(new("DuelMatching")
        {
            new PvpMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } }, new PvpMatchingScreenView { Stage = stage, Track = track },
        }, "lbl_duel_btn").With(new SceneObject("track") { Place.OnScreen(1156, 24, 700, 64), track }));
    }
}
