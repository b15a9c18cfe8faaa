using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class TweenTests
{
    [Fact]
    public void EasingAColourDoesNotOvershoot()
    {
        using var loop = new GameLoop();
        var color = new AutoColor { RunOnStart = false, ChangeCurve = Ease.Back.Over(0, 0, 1, 1), From = Color.Black, To = Color.White };
        Scenes.Active.Add(new SceneObject("target") { new Canvas(), new Label(), color });
        color.Sample(.6f);
        Assert.Equal(Color.White, color.Current);
    }
}
