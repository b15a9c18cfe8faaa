using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Covers for a part of the interface that is loading: the default one, and one with tips.</summary>
internal static class LoadingPage
{
    [Address("Gallery/Kit/Loading")]
    private static SceneObject[] Build()
    {
        SceneObject shade = Loading.Create(), tips = Loading.Create();
        return
        [
            .. Page("loading", Heading(64, 46, "Waiting for a part of a screen"), Box(64, shade), Box(760, tips)),
            new("shows")
            {
                new ScreenOpener
                {
                    Open = () =>
                    {
                        shade.Get<Loading>()!.ShowDefault();
                        tips.Get<Loading>()!.ShowLoadingTips();
                        return Task.CompletedTask;
                    },
                },
            },
        ];
    }

    private static SceneObject Box(float x, SceneObject loading) => new("box")
    {
        Place.At(x, 96, 640, 400), new Panel(),
        new SceneObject("content") { Place.Fill(24, 24, 24, 24), new Label { Text = "187 kW", Role = Style.GreatFigure, Align = Align.Center } },
        loading,
    };
}
