using Vantra;
using Vyro;

namespace QVX.Tests;

public class RoadMaterialTests
{
    [Fact]
    public void ACopiedSurfaceKeepsItsTypeAndItsOwnValues()
    {
        using var loop = new GameLoop();
        var pond = new SceneObject("pond") { new VYROMaterial { surfaceType = SurfaceType.Ice, rollFriction = .02f } };
        var copy = pond.Copy().Get<VYROMaterial>()!;
        Assert.Equal((SurfaceType.Ice, .02f, .01f), (copy.surfaceType, copy.rollFriction, copy.bumpMax));

        copy.surfaceType = SurfaceType.Grass;
        copy.Reset();
        Assert.Equal((SurfaceType.Asphalt, .007f, 0, 1), (copy.surfaceType, copy.rollFriction, copy.bumpMax, copy.friction));
    }
}
