using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>What the window shows first.</summary>
internal static class TitleScene
{
    [Address("Start")]
    private static SceneObject[] Build() =>
    [
        new("canvas")
        {
            new RectTransform(),
            new Canvas(),
            new SceneObject("title") { Place.Middle(1200, 120), new Label { Text = GameApp.Title, Role = Style.Title, Align = Align.Center } },
        },
    ];
}
