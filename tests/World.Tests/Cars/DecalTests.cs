using System.Numerics;
using QVX.Customizer;
using Vantra;

namespace QVX.Tests.Presentation;

public sealed class DecalTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(DecalView.LEFT, 0, 1, 0)]
    [InlineData(DecalView.RIGHT, 0, 1, 0)]
    [InlineData(DecalView.TOP, 0, 0, 0)]
    public void ADecalInTheMiddleOfItsSideLiesInTheMiddleOfTheCar(DecalView side, float x, float y, float z)
    {
        var plane = CarMaterialCustomizer.GetProjectionPlane(new SceneObject("body").Transform, side);
        var toDecal = plane.WorldToDecal(new(.5f), new(1, .5f), 0);

        Assert.Equal(new Vector3(.5f, .5f, 0), Vector3.Transform(new(x, y, z), toDecal));
        Assert.Equal(new Vector2(.5f), plane.IntersectRay(new Vector3(x, y, z) + new Vector3(.3f, .4f, 0), new(.3f, .4f, 0)));
        Assert.Null(plane.IntersectRay(Vector3.Zero, Vector3.UnitZ));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TwoFingersSizeADecalAndTheOneThatStaysDragsOnWithoutAJump(bool hasGamepad)
    {
        var input = new DecalEditInputWrapper(hasGamepad);
        Touch((1, TouchPhase.Began, 100), (2, TouchPhase.Began, 200));
        Touch((1, TouchPhase.Moved, 100), (2, TouchPhase.Moved, 300));
        Assert.Equal(2, input.Scale);
        Touch((1, TouchPhase.Ended, 100), (2, TouchPhase.Stationary, 300));
        Assert.True(input.Move(out var from, out var to));
        Assert.Equal(from, to);
        Touch();
        Assert.Equal(1, input.Scale);

        void Touch(params (int Id, TouchPhase Phase, float X)[] fingers)
        {
            foreach (var (id, phase, x) in fingers) Input.Feed(new(InputKind.Touch) { Touch = new(id, new(x, 0), phase) });
            _loop.Step(1 / 60.0);
            input.Update();
        }
    }
}
