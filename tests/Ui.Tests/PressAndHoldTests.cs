using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class PressAndHoldTests
{
    [Fact]
    public void HoldingRepeatsUntilTheButtonIsHidden()
    {
        using var loop = new GameLoop();
        var added = new List<float>();
        var hold = new UIPressAndHoldButton { ValueChange = .5f };
        hold.OnButtonTriggered += added.Add;
        var target = new SceneObject("more") { Place.At(0, 0, 64, 64), new Button(), hold };
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), target });
        loop.Step(.02);

        Input.Feed(InputEvent.Down(new(32, Window.Size.Y - 32)));
        loop.Step(.02);
        loop.Step(.4);
        Assert.Equal([.5f], added);
        for (var i = 0; i < 10; i++) loop.Step(.05);
        Assert.InRange(added.Count, 7, 10);

        var count = added.Count;
        target.SetActive(false);
        target.SetActive(true);
        loop.Step(1);
        Assert.Equal(count, added.Count);
    }
}
