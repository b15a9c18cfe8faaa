using Q2X.Dealer;
using Vantra;
using Vyro;

namespace QVX.Tests;

public sealed class PlatformTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void ACarTurnsWhileNobodyTouchesAnythingAndComesBack()
    {
        var podium = new SceneObject("podium");
        Scenes.Active.Add(podium, new SceneObject("rest") { new GarageViewCarController { Podium = podium.Transform, RestSeconds = 2 } });
        Run(1.9);
        Assert.Equal(0, podium.Transform.EulerAngles.Y, .01f);
        Run(10);
        Assert.InRange(podium.Transform.EulerAngles.Y, 14, 16);
        Input.Feed(InputEvent.Press(Key.Space));
        Run(1.9);
        Assert.InRange(podium.Transform.EulerAngles.Y, 0, .1f);
    }

    private void Run(double seconds)
    {
        for (var time = .0; time < seconds; time += .02) _loop.Step(.02);
    }
}
