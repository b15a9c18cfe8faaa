using System.Numerics;

namespace Vantra.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Camera _camera = new() { FieldOfView = 90, Aspect = 2, Near = .1f, Far = 100 };

    public CameraTests() => Scenes.Active.Add(new SceneObject("camera") { _camera });

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(0, 0, 10, .5f, .5f, 10)]
    [InlineData(20, 10, 10, 1, 1, 10)]
    [InlineData(-20, 0, 10, 0, .5f, 10)]
    [InlineData(0, 0, -4, .5f, .5f, -4)] // behind the camera
    public void PointsAreProjectedIntoThePicture(float x, float y, float z, float viewX, float viewY, float ahead)
    {
        var seen = _camera.WorldToViewport(new(x, y, z));

        Assert.Equal(viewX, seen.X, .0001f);
        Assert.Equal(viewY, seen.Y, .0001f);
        Assert.Equal(ahead, seen.Z, .0001f);
    }

    [Fact]
    public void CustomMatricesApplyUntilTheyAreReset()
    {
        var usual = _camera.Projection;
        _camera.Projection = Matrix4x4.Identity;
        _camera.FieldOfView = 30;
        Assert.Equal(Matrix4x4.Identity, _camera.Projection);

        _camera.ResetMatrices();
        _camera.FieldOfView = 90;
        Assert.Equal(usual, _camera.Projection);
    }

    [Fact]
    public void AFailingHandlerDoesNotStopOtherCameras()
    {
        var drawn = new List<string>();
        var second = new SceneObject("second") { new Camera { Order = 1 } };
        Scenes.Active.Add(second);
        Camera.Rendered += camera => drawn.Add(camera.Name);
        Camera.Rendered += camera => throw new InvalidDataException("no picture");

        _loop.Step(.01);

        Assert.Equal(["camera", "second"], drawn);
        Assert.Null(Camera.Current);
    }

    [Fact]
    public void TheOrderOfCamerasCanChangeAtAnyTime()
    {
        var drawn = new List<string>();
        Scenes.Active.Add(new SceneObject("second") { new Camera() });
        Camera.Rendered += camera => drawn.Add(camera.Name);
        _camera.Order = 5;
        _loop.Step(.01);

        Assert.Equal(["second", "camera"], drawn);
    }
}
