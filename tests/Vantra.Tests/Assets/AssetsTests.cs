namespace Vantra.Tests;

public sealed class AssetsTests : IDisposable
{
    private static int _made;

    private readonly GameLoop _loop = new();
    private readonly List<LogMessage> _errors = [];

    public AssetsTests()
    {
        Catalogue.Add(typeof(AssetsTests).Assembly);
        GameLoop.Logged += _errors.Add;
    }

    public void Dispose() => _loop.Dispose();

    [Address("test/lamp")]
    private static SceneObject Lamp()
    {
        _made++;
        return new("lamp") { new Probe() };
    }

    [Address("test/ease")] private static Curve Ease => Curve.EaseInOut(0, 0, 1, 1);

    [Address("test/broken")] private static Curve Broken() => throw new InvalidDataException("no keys");

    [Fact]
    public void ATemplateIsCreatedOnceAndStaysInactive()
    {
        var lamp = Assets.Load<SceneObject>("test/lamp")!;
        var made = _made;

        Assert.Same(lamp, Assets.Load<SceneObject>("test/lamp"));
        Assert.Same(lamp.Get<Probe>(), Assets.Load<Probe>("test/lamp"));
        Assert.Equal(made, _made);
        Assert.False(lamp.ActiveInHierarchy);
        Assert.Empty(_errors);
    }

    [Theory]
    [InlineData("test/nothing")]
    [InlineData("test/lamp")] // of another type
    [InlineData("test/broken")]
    public void AnAssetThatCannotBeLoadedIsNullAndLogged(string address)
    {
        Assert.Null(Assets.Load<Curve>(address));
        Assert.Contains(address, Assert.Single(_errors).Text);
    }

    [Fact]
    public void AnAsynchronousLoadCompletesInALaterFrame()
    {
        var load = Assets.LoadAsync<Curve>("test/ease");
        Assert.False(load.IsCompleted);
        _loop.Step(.01);
        Assert.Equal(.5f, load.Result!.Evaluate(.5f));
    }

    [Fact]
    public void ReleasingKeepsAssetsThatAreStillInUse()
    {
        var ease = Assets.Load<Curve>("test/ease");
        var release = Assets.ReleaseUnused();
        SpinWait.SpinUntil(() => { _loop.Step(.001); return release.IsCompleted; }, 120_000);

        Assert.Same(ease, Assets.Load<Curve>("test/ease"));
    }
}
