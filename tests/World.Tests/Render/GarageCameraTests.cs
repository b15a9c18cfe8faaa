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
    public void TurnsTheShortWayRound(float from, float to, float desired)
    {
        _mover.Init(Vector3.Zero, 8, 10, from, 30, Middle);
        _mover.SetDesired(Vector3.Zero, 8, 10, to);

        Assert.Equal(desired, _mover.DesiredAzimuth, .001f);
    }

    [Fact]
    public void EasesTowardsTheNewViewButNotAcrossALongFrame()
    {
        _mover.Init(Vector3.Zero, 10, 0, 0, 30, Middle);
        _loop.Step(.02);
        Assert.Equal(-10, _camera.Transform.Position.X, .001f);

        _mover.SetDesired(20, 0, 30, Middle);
        _loop.Step(.02); // 4 % of the way
        Assert.Equal(-10.4f, _camera.Transform.Position.X, .001f);
        _loop.Step(.3);
        Assert.Equal(-10.4f, _camera.Transform.Position.X, .001f);
    }

    [Fact]
    public void RisesAboveTheFloorAndLooksAtTheCar()
    {
        _mover.Init(new(0, .6f, 0), 10, 30, 0, 30, new(.25f, .5f));
        _loop.Step(.02);

        Assert.Equal(5.6f, _camera.Transform.Position.Y, .001f);
        var car = _camera.WorldToViewport(new(0, .6f, 0));
        Assert.Equal((.25f, .5f), (MathF.Round(car.X, 4), MathF.Round(car.Y, 4)));
    }
}
