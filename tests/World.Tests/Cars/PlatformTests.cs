using System.Numerics;
using Q2X.Dealer;
using Vantra;
using Vyro;

namespace QVX.Tests;

public sealed class PlatformTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void AnUntouchedCarRotatesAndReturnsToItsOriginalAngle()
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

    [Fact]
    public void ACarThatWasLeftWhileItRotatedIsFoundAtItsOriginalAngle()
    {
        SceneObject podium = new("podium"), place = new("place") { podium, new SceneObject("rest") { new GarageViewCarController { Podium = podium.Transform, RestSeconds = 2 } } };
        Scenes.Active.Add(place);
        Run(60);
        place.SetActive(false);
        place.SetActive(true);
        Run(1.9);
        Assert.Equal(0, podium.Transform.EulerAngles.Y, .01f);
    }

    /// <summary>A drag that starts on the buttons at the edge and ends in the picture is not a tap.</summary>
    [Theory, InlineData(500, true), InlineData(900, false)]
    public void ATapMustStartInTheMiddleOfThePicture(float from, bool isTap)
    {
        Input.Feed(InputEvent.Resize(1920, 1080));
        var rotator = new PlatformRotator();
        Scenes.Active.Add(new SceneObject("podium") { rotator });
        for (var way = 0; way <= 60; way += 20)
        {
            var place = new Vector2(900, from - (isTap ? 0 : way));
            Input.Feed(way == 0 ? InputEvent.Down(place) : InputEvent.Move(place));
            Run(.02);
        }
        Input.Feed(InputEvent.Up(Input.PointerPosition));
        Run(.02);
        Assert.Equal(isTap, rotator.CanTurn);
    }

    [Theory]
    [InlineData(true)] // the player leaves the colours first
    [InlineData(false)] // the player leaves the whole place
    public void NoSmokeWaitsInThePlaceUntilThePlayerReturns(bool isStoppedFirst)
    {
        var smoke = new ParticleSystem { Material = new((Shader?)null), PlaysAtStart = false, Rate = 30, StartLifetime = 3, MaxParticles = 100 };
        var machine = new GarageSmokeMachine();
        var place = new SceneObject("place") { new SceneObject("machine") { machine, new SceneObject("smoke", active: false) { smoke } } };
        Scenes.Active.Add(place);
        machine.SetStart(true);
        Run(1);
        Assert.InRange(smoke.ParticleCount, 25, 35);

        if (isStoppedFirst) machine.SetStart(false);
        place.SetActive(false);
        machine.SetStart(false);
        place.SetActive(true);
        Assert.Equal(0, smoke.ParticleCount);
        machine.SetStart(true);
        Run(.1);
        Assert.InRange(smoke.ParticleCount, 1, 5);
    }

    private void Run(double seconds)
    {
        for (var time = .0; time < seconds; time += .02) _loop.Step(.02);
    }
}
