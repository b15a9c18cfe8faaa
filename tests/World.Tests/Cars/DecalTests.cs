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
    public void ADecalInTheCentreOfASideIsInTheCentreOfTheCar(DecalView side, float x, float y, float z)
    {
        var plane = CarMaterialCustomizer.GetProjectionPlane(new SceneObject("body").Transform, side);
        var toDecal = plane.WorldToDecal(new(.5f), new(1, .5f), 0);

        Assert.Equal(new Vector3(.5f, .5f, 0), Vector3.Transform(new(x, y, z), toDecal));
        Assert.Equal(new Vector2(.5f), plane.IntersectRay(new Vector3(x, y, z) + new Vector3(.3f, .4f, 0), new(.3f, .4f, 0)));
        Assert.Null(plane.IntersectRay(Vector3.Zero, Vector3.UnitZ));
    }
}
