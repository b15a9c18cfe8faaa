using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

public sealed class StreakTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void OnlyLampsInFrontOfTheCameraAndInRangeLeaveStreaks()
    {
        Add(new(60, 0, 0));
        Add(new(120, 0, 0)); // exactly at the end of the reach
        Add(new(121, 0, 0));
        Add(new(19, 0, 0)); // behind the camera
        Add(new(30, 0, 0), new() { Dynamic = true });

        Assert.Equal([30, 60, 120], Query(most: 512).Select(x => x.Position.X));
        Assert.Equal([30, 60], Query(most: 2).Select(x => x.Position.X));
    }

    [Fact]
    public void LampsAreAddedAndRemovedWithTheirObjects()
    {
        var (first, second) = (Add(new(60, 0, 0)), Add(new(-.1f, 0, 0)));

        first.SetActive(false);
        first.SetActive(true);
        Assert.Single(Query());

        first.DestroyNow();
        Assert.Empty(Query());
        Assert.True(second.Exists());
    }

    [Fact]
    public void AStaticLampKeepsThePositionAtWhichItWasAdded()
    {
        Add(new(60, 0, 0)).Transform.Position = new(500, 0, 0);

        Assert.Equal(60, Assert.Single(Query()).Position.X);
    }

    private static SceneObject Add(Vector3 place, StreakyLightAsset? asset = null)
    {
        var lamp = new SceneObject("lamp") { new StreakyLightImpostor { Asset = asset ?? new() } };
        lamp.Transform.Position = place;
        Scenes.Active.Add(lamp);
        return lamp;
    }

    private static List<StreakyLightsRenderer.RenderItem> Query(int most = 512)
    {
        var visible = new List<StreakyLightsRenderer.RenderItem>();
        StreakyLightsScene.RemoveMarkedImpostors();
        StreakyLightsScene.QueryVisibleImpostors(visible, new(20, 0, 0), Vector3.UnitX, maxDistance: 100, most);
        return visible;
    }
}
