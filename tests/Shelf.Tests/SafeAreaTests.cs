using System.Numerics;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class SafeAreaTests
{
    [Fact]
    public void APanelAdaptsToARotatedWindow()
    {
        using var loop = new GameLoop();
        var panel = new RectTransform();
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new SceneObject("panel") { panel, new UiSafeArea() } });
        loop.Step(.02);
        Input.Feed(InputEvent.Resize(700, 1000));
        loop.Step(.02);
        loop.Step(.02);
        Assert.Equal((Vector2.Zero, Vector2.One), (panel.AnchorMin, panel.AnchorMax));
    }
}
