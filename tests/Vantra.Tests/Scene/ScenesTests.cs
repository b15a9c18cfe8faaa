namespace Vantra.Tests;

public sealed class ScenesTests : IDisposable
{
    private static readonly ThreadLocal<List<string>> Log = new(() => []);

    private readonly GameLoop _loop = new();

    public ScenesTests()
    {
        Catalogue.Add(typeof(ScenesTests).Assembly);
        Log.Value!.Clear();
    }

    public void Dispose() => _loop.Dispose();

    [Address("test scene")] private static SceneObject[] First() => [Root("race"), Root("launcher")];
    [Address("other scene")] private static SceneObject[] Other() => [Root("garage")];
    [Address("broken scene")] private static SceneObject[] Broken() => throw new InvalidDataException("no road");

    [BeforeFirstWake] private static void Settings() => Log.Value!.Add($"settings for {Scenes.Active.Roots.Count} roots");

    private static SceneObject Root(string name) => new(name) { new Probe { Wake = p => Log.Value!.Add(p.Name) } };

    [Fact]
    public void RootsWakeInOrderAfterTheInitialisationOfTheFirstScene()
    {
        Assert.True(Scenes.Load("test scene"));
        Assert.True(Scenes.Load("other scene", inAddition: true));

        Assert.Equal(["settings for 2 roots", "race", "launcher", "garage"], Log.Value!);
        Assert.Equal("test scene", Scenes.Active.Name);
        Assert.Equal(3, Scenes.FindAll<Probe>().Count());
    }

    [Fact]
    public void LoadingASceneOnlyKeepsPersistentObjects()
    {
        Scenes.Load("test scene");
        var race = Scenes.Active.Roots[0];
        var launcher = Scenes.Active.Roots[1];
        Scenes.Persistent.Add(launcher);

        Scenes.Load("other scene");

        Assert.False(race.Exists());
        Assert.True(launcher.ActiveInHierarchy);
        Assert.Equal(["launcher", "garage"], Scenes.FindAll<Probe>().Select(probe => probe.Name));
    }

    [Fact]
    public void ANewerLoadCancelsAnEarlierOne()
    {
        var older = Scenes.LoadAsync("test scene");
        var newer = Scenes.LoadAsync("other scene");
        Assert.True(Scenes.IsLoading);
        for (var i = 0; i < 3; i++) _loop.Step(.01);

        Assert.Equal((false, true, false), (older.Result, newer.Result, Scenes.IsLoading));
        Assert.Equal("other scene", Scenes.Active.Name);
    }

    [Theory]
    [InlineData("no such scene")]
    [InlineData("broken scene")]
    public void AFailedLoadKeepsTheCurrentScene(string name)
    {
        Scenes.Load("test scene");

        Assert.False(Scenes.Load(name));
        Assert.Equal(2, Scenes.Active.Roots.Count);
    }
}
