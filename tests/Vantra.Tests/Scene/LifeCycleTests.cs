namespace Vantra.Tests;

public sealed class LifeCycleTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _log = [];

    public void Dispose() => _loop.Dispose();

    private SceneObject Recorded(string name, bool active = true) => new(name, active) { new Recorder(_log) };

    private string TakeLog()
    {
        var text = string.Join(" ", _log);
        _log.Clear();
        return text;
    }

    [Fact]
    public void ParentsWakeBeforeTheirChildrenAndATreeIsDestroyedTogether()
    {
        var child = Recorded("child");
        var root = Recorded("root");
        root.Add(child);
        root.Add(Recorded("sleeper", active: false));

        Scenes.Active.Add(root);
        Assert.Equal("root.wake root.enable child.wake child.enable", TakeLog());

        _loop.Step(.02);
        Assert.Equal("root.start child.start root.fixed child.fixed root.update child.update root.late child.late", TakeLog());

        root.SetActive(false);
        Assert.Equal("root.disable child.disable", TakeLog());

        _loop.Step(.02);
        Assert.Equal("", TakeLog());

        root.SetActive(true);
        root.DestroyNow();
        Assert.Equal("root.enable child.enable root.disable child.disable root.destroy child.destroy", TakeLog());
        Assert.False(child.Exists());
        Assert.Empty(Scenes.Active.Roots);
    }

    [Fact]
    public void AllRootsAreActiveBeforeTheFirstWakes()
    {
        var seen = 0;
        SceneObject Root() => new("root") { new Probe { Wake = _ => seen = Math.Max(seen, Scenes.FindAll<Probe>().Count()) } };

        Scenes.Active.Add(Root(), Root());

        Assert.Equal(2, seen);
    }

    [Fact]
    public void AnErrorDoesNotStopOtherCallbacksAndIsLogged()
    {
        var errors = new List<LogMessage>();
        GameLoop.Logged += errors.Add;
        Scenes.Active.Add(
            new SceneObject("broken") { new Probe { Updated = _ => throw new InvalidDataException("no wheels") } },
            Recorded("sound"));

        _loop.Step(.01);

        Assert.Contains("sound.update", _log);
        var error = Assert.Single(errors);
        Assert.Equal(LogKind.Exception, error.Kind);
        Assert.Contains("broken (Probe)", error.Text);
        Assert.Contains("no wheels", error.Text);
    }

    [Fact]
    public void ComponentsCanBeAddedAndRemovedDuringAStage()
    {
        var leaver = Recorded("leaver");
        var guest = Recorded("guest");
        Scenes.Active.Add(
            new SceneObject("host")
            {
                new Probe
                {
                    Updated = _ =>
                    {
                        leaver.SetActive(false);
                        Scenes.Active.Add(guest);
                    },
                },
            },
            leaver);
        _loop.Step(.01);

        // The new component missed this frame's Update, but it starts now and takes part from the next stage on.
        Assert.Equal("leaver.wake leaver.enable leaver.start leaver.disable guest.wake guest.enable guest.start guest.late", TakeLog());
    }

    [Fact]
    public void DisablingItselfInWakeStillDisables()
    {
        var disabled = 0;
        Scenes.Active.Add(new SceneObject("shy") { new Probe { Wake = p => p.Enabled = false, Disabled = _ => disabled++ } });

        Assert.Equal(1, disabled);
    }

    [RunOrder(FrameStage.LateUpdate, -5)]
    private sealed class Early(List<string> log) : Recorder(log);

    [Fact]
    public void StagesRespectTheOrderOfComponents()
    {
        Scenes.Active.Add(Recorded("normal"), new SceneObject("early") { new Early(_log) });
        _loop.Step(.001);

        Assert.EndsWith("normal.update early.update early.late normal.late", TakeLog());
    }

    [Fact]
    public void ObjectsAreDestroyedAtTheEndOfTheFrame()
    {
        var now = Recorded("now");
        var later = Recorded("later");
        Scenes.Active.Add(now, later);
        now.Destroy();
        later.Destroy(seconds: .05);
        Assert.True(now.Exists());

        _loop.Step(.03);
        Assert.False(now.Exists());
        Assert.True(later.Exists());

        _loop.Step(.03);
        Assert.False(later.Exists());
    }

    [Fact]
    public void ATaskAwaitedByAComponentEndsWithIt()
    {
        var component = new Probe();
        Scenes.Active.Add(new SceneObject("short-lived") { component });
        var wait = Wait.Seconds(1000, component.Lifetime).AsTask();

        component.Object.DestroyNow();
        _loop.Step(.01);

        Assert.True(wait.IsCanceled);
    }

    [Fact]
    public void AnObjectDestroyedBeforeItsTurnNeverWakes()
    {
        var victim = new Recorder(_log);
        var child = Recorded("child");
        Scenes.Active.Add(new SceneObject("pair")
        {
            new Probe
            {
                Wake = _ =>
                {
                    victim.DestroyNow();
                    child.DestroyNow();
                },
            },
            victim, child,
        });
        _loop.Step(.01);

        Assert.Equal("", TakeLog());
    }

    [Fact]
    public void ObjectsAddedByADestroyedObjectNeverWake()
    {
        Scenes.Active.Add(new SceneObject("exploding") { new Probe { Disabled = _ => Scenes.Active.Add(Recorded("smoke")) } });
        _loop.Dispose();

        Assert.Equal("", TakeLog());
    }
}
