namespace Vantra.Tests;

public sealed class DelegateExtensionsTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _log = [];

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void AnEventSkipsHandlersOfDestroyedObjects()
    {
        var errors = new List<LogMessage>();
        GameLoop.Logged += errors.Add;
        var gone = new Listener(_log);
        Scenes.Active.Add(new SceneObject("gone") { gone });
        Func<string, int> race = gone.Hear;
        race += name => { _log.Add(name); return 7; };
        race += gone.Hear;
        gone.Object.DestroyNow();

        Assert.Equal(7, race.Fire("start"));
        Assert.Equal(0, ((Func<string, int>)gone.Hear).Fire("start"));
        Assert.Equal(["start"], _log);
        Assert.Equal(3, errors.Count(error => error.Text.Contains($"Hear {typeof(Listener)}")));
    }

    private sealed class Listener(List<string> log) : Component
    {
        public int Hear(string name)
        {
            log.Add("a ghost");
            return name.Length;
        }
    }
}
