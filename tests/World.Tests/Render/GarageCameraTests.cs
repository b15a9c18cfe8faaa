using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

public sealed class GarageCameraTests : IDisposable
{
    private static readonly Vector2 Middle = new(.5f, .5f);

    private readonly GameLoop _loop = new();
    private readonly Camera _camera = new() { Aspect = 2 };
    private readonly GarageCameraMover _mover;

    public GarageCameraTests()
    {
        _mover = new() { MainCamera = _camera, GyroPolarMin = 0 };
        Scenes.Active.Add(new SceneObject("camera") { _camera }, new SceneObject("rig") { _mover });
    }

    public void Dispose() => _loop.Dispose();

    [Theory, InlineData(350, 10, 370), InlineData(10, 190, 190), InlineData(-30, 300, 300), InlineData(10, 350, -10)]
    public void TheCameraTakesTheShorterWayAround(float from, float to, float desired)
    {
        _mover.Init(Vector3.Zero, 8, 10, from, 30, Middle);
        _mover.SetDesired(Vector3.Zero, 8, 10, to);

        Assert.Equal(desired, _mover.DesiredAzimuth, .001f);
    }

    [Theory, InlineData(20), InlineData(60), InlineData(144)]
    public void TheCameraMovesToANewViewInTheSameTimeAtAnyFrameRate(int frames)
    {
        _mover.Init(Vector3.Zero, 10, 0, 0, 30, Middle);
        _mover.SetDesired(20, 0, 30, Middle);
        Run(.45f);
        Assert.Equal(-15, _camera.Transform.Position.X, .6f);

        _loop.Step(3); // a long frame while loading: the movement continues, but does not jump to its end
        Assert.InRange(_camera.Transform.Position.X, -19.8f, -17);

        _mover.SetDesired(20, 0, 30, Middle); // a screen requests the same view again
        Run(.5f);
        Assert.Equal(-20, _camera.Transform.Position.X, .001f);

        void Run(float seconds)
        {
            for (var i = 0; i < MathF.Ceiling(seconds * frames - .01f); i++) _loop.Step(1.0 / frames);
        }
    }

    [Fact]
    public void TheCameraFollowsAViewThatKeepsMoving()
    {
        _mover.Init(Vector3.Zero, 10, 0, 0, 30, Middle);
        _mover.UpdateDesired(Vector3.Zero, 20, 0, 0, 30, Middle);
        _loop.Step(.02);
        Assert.Equal(-10.4f, _camera.Transform.Position.X, .01f); // 4 % of the distance
    }

    [Fact]
    public void AViewFitsAnyCar()
    {
        _mover.GyroPolarMin = 5; // the minimum tilt of a sensor must not raise the view
        var view = new GarageView(FromNose: 90, Up: 0, Distance: 10, FieldOfView: 30) { AimUp = .5f, AimAhead = 1, ScreenX = 480 };
        _mover.SetDesired(view, new(new(.1f, .7f, .2f), new(1, .7f, 4.6f))); // a car of twice the usual length, seen from twice the distance
        _mover.InstantDesired();
        _loop.Step(.02);

        Assert.Equal(-19.9f, _camera.Transform.Position.X, .001f);
        Assert.Equal((.5f, 2.2f), (_camera.Transform.Position.Y, _camera.Transform.Position.Z));
        Assert.Equal(.25f, _camera.WorldToViewport(new(.1f, .5f, 2.2f)).X, .001f);
    }

    [Fact]
    public void TheCameraStaysAboveTheFloorAndLooksAtTheCar()
    {
        _mover.Init(new(0, .6f, 0), 10, 30, 0, 30, new(.25f, .5f));
        _loop.Step(.02);

        Assert.Equal(5.6f, _camera.Transform.Position.Y, .001f);
        var car = _camera.WorldToViewport(new(0, .6f, 0));
        Assert.Equal((.25f, .5f), (MathF.Round(car.X, 4), MathF.Round(car.Y, 4)));
    }

    /// <summary>Includes a mouse wheel, which only moves closer, and a hand that is taken away.</summary>
    [Fact]
    public void ThePlayerControlsTheCameraUntilTheyRestOrTheScreenChangesTheView()
    {
        var views = new FreeLookAxisPresetSetter { Mover = _mover };
        views.SetValue("None");
        var (polar, distance) = (_mover.DesiredPolar, _mover.DesiredDistance);
        var free = new GarageFreeViewCameraController { ViewController = views, PolarMax = 12 };
        Scenes.Active.Add(new SceneObject("free") { free });

        Turn(InputEvent.Wheel(new(0, 3)));
        Assert.InRange(_mover.DesiredDistance, distance - 3, distance - .1f);
        Assert.Equal(polar, _mover.DesiredPolar);

        Turn(InputEvent.Press(Key.W));
        for (var i = 0; i < 120; i++) _loop.Step(1 / 60.0);
        Assert.Equal(12, _mover.DesiredPolar);
        Turn(InputEvent.Release(Key.W));
        for (var i = 0; i < 200; i++) _loop.Step(1 / 60.0);
        Assert.Equal(12, _mover.DesiredPolar);
        for (var i = 0; i < 60; i++) _loop.Step(1 / 60.0);
        Assert.Equal((polar, distance), (_mover.DesiredPolar, _mover.DesiredDistance));

        Turn(InputEvent.Wheel(new(0, 3)));
        views.SetValue("Rims");
        var rims = _mover.DesiredDistance;
        for (var i = 0; i < 300; i++) _loop.Step(1 / 60.0);
        Assert.Equal(rims, _mover.DesiredDistance);

        void Turn(InputEvent e)
        {
            Input.Feed(e);
            _loop.Step(1 / 60.0);
        }
    }
}
