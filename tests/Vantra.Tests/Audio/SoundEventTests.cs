using Vantra.Audio;

namespace Vantra.Tests.Audio;

public sealed class SoundEventTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Recording _recording;
    private readonly List<Probe> _made = [];
    private readonly SceneObject _engine = new("engine"), _horn = new("horn"), _other = new("other");
    private readonly SoundBank _bank;

    /// <summary>A signal that plays until it is stopped, and records its parameters.</summary>
    private sealed class Probe(string name) : Signal
    {
        public string Name => name;
        public Dictionary<string, float> Heard { get; } = [];

        public override void Set(string parameter, float value) => Heard[parameter] = value;
        public override bool Render(Span<float> left, Span<float> right)
        {
            left.Fill(.1f);
            right.Fill(.1f);
            return true;
        }
    }

    public SoundEventTests()
    {
        _recording = new(_loop, new Mixdown());
        Scenes.Active.Add(new SceneObject("car") { _engine, _horn }, _other);
        _bank = new("test", () => new()
        {
            Events =
            [
                new("start", new Play(Source("idle", SoundReach.Object))),
                new("music a", new Stop("piece b", SoundReach.Everywhere), new Play(Source("piece a", SoundReach.Everywhere))),
                new("music b", new Stop("piece a", SoundReach.Everywhere), new Play(Source("piece b", SoundReach.Everywhere))),
                new("hush", new Stop("idle", SoundReach.Group)),
                new("shout", new Play(Source("loud")) { Switch = "mood", Variants = { ["shy"] = Source("quiet") } }),
                new("far", new Play(new("far", _ => new Probe("far")) { Reach = 10 })),
                new("own", new RunOnGroup(group => group.IsPlayerInside = true)),
                new("blip", new Play(new("blip", _ => new ClipSignal(new("blip", new float[2400]))))),
            ],
            States = [new("weather", "rain", "wet", 1), new("weather", "sun", "wet", 0)],
        });
        _bank.Load();
    }

    [Fact]
    public void PostingAPlayingSoundAgainChangesNothing()
    {
        var first = SoundEvents.Post("music a", _horn);
        _recording.Run(.1);

        Assert.Equal(first, SoundEvents.Post("music a", _other));
        Assert.Single(_made);
        SoundEvents.Post("music b", _other);
        _recording.Run(.2);
        Assert.Equal(["piece a", "piece b"], _made.Select(probe => probe.Name));
        Assert.Equal(0, SoundEvents.GetPlaying(_horn, new SoundEvents.Playing[4]));
    }

    [Fact]
    public void AnEventOnlyAffectsTheObjectsOfItsGroup()
    {
        SoundEvents.Post("start", _engine);
        SoundEvents.Post("start", _other);
        SoundEvents.Post("hush", _horn);
        var playing = new SoundEvents.Playing[4];

        Assert.Equal(0, SoundEvents.GetPlaying(_engine, playing));
        Assert.Equal(1, SoundEvents.GetPlaying(_other, playing));
        Assert.Equal(SoundEvents.IdOf("start"), playing[0].EventId);
        SoundEvents.Stop("start", _other);
        Assert.Equal(0, SoundEvents.GetPlaying(_other, playing));
    }

    [Fact]
    public void ASwitchAppliesToTheFollowingPosts()
    {
        SoundEvents.Post("shout", _engine);
        SoundEvents.SetSwitch("mood", "shy", _engine);
        SoundEvents.Post("shout", _engine);
        SoundEvents.Post("shout", _other);

        Assert.Equal(["loud", "quiet", "loud"], _made.Select(probe => probe.Name));
    }

    [Fact]
    public void TheMostSpecificValueOfAParameterIsUsed()
    {
        SoundEvents.SetParameter("rpm", 1000);
        SoundEvents.SetParameter("rpm", 3000, _horn);
        SoundEvents.Post("start", _engine);
        SoundEvents.Post("start", _other);
        Assert.Equal((3000, 1000), (_made[0].Heard["rpm"], _made[1].Heard["rpm"]));

        SoundEvents.SetParameter("rpm", 5000, _engine);
        SoundEvents.SetParameter("rpm", 2000);
        SoundEvents.SetParameter("rpm", 4000, _horn);
        Assert.Equal((5000, 2000), (_made[0].Heard["rpm"], _made[1].Heard["rpm"]));

        SoundEvents.SetState("weather", "rain");
        Assert.Equal(1, _made[0].Heard["wet"]);
    }

    /// <summary>A tyre that slips again soon would squeal twice.</summary>
    [Fact]
    public void ParametersNoLongerChangeASoundThatFadesOut()
    {
        SoundEvents.Post("start", _engine);
        SoundEvents.SetParameter("skid", 0, _engine);
        SoundEvents.Stop("start", _engine, fadeSeconds: .3f);
        SoundEvents.Post("start", _engine);
        SoundEvents.SetParameter("skid", 1, _engine);

        Assert.Equal((0, 1), (_made[0].Heard["skid"], _made[1].Heard["skid"]));
    }

    [Fact]
    public void OnlyPositionedSoundsAreHeardFromTheirDirection()
    {
        Scenes.Active.Add(new SceneObject("ears") { new AudioListener() });
        _engine.Transform.Position = new(-30, 0, 0);
        SoundEvents.Post("far", _engine);
        _recording.Run(.1);
        Assert.Equal(.1f * 10 / 40, _recording.Samples[^2], 1e-4f);
        Assert.InRange(_recording.Samples[^1], 0, .015f);

        SoundEvents.Post("own", _horn);
        _recording.Run(.1);
        Assert.Equal(.1f, _recording.Samples[^2], 1e-4f);
        Assert.Equal(.1f, _recording.Samples[^1], 1e-4f);
    }

    [Fact]
    public void TheEndOfASoundIsReportedOnce()
    {
        var ended = new List<uint>();
        var id = SoundEvents.Post("blip", _engine, ended.Add);
        _recording.Run(.03);
        Assert.Empty(ended);
        _recording.Run(.2);
        Assert.Equal([id], ended);
    }

    [Fact]
    public void ABankStaysLoadedUntilItsLastUserReleasesIt()
    {
        _bank.Load();
        _bank.Unload();
        Assert.True(SoundEvents.Exists("start"));
        _bank.Unload();

        Assert.False(SoundEvents.Exists("start"));
        Assert.Equal(0u, SoundEvents.Post("start", _engine));
    }

    [Fact]
    public void DestroyingAnObjectStopsItsSounds()
    {
        SoundEvents.Post("start", _engine);
        _recording.Run(.1);
        _engine.DestroyNow();
        _recording.Run(.1);

        Assert.Equal(0, _recording.Mixer.VoiceCount);
        Assert.Equal(0u, SoundEvents.Post("start", _engine));
    }

    public void Dispose() => _loop.Dispose();

    private SoundSource Source(string name, SoundReach? held = null) => new(name, _ =>
    {
        _made.Add(new(name));
        return _made[^1];
    })
    { OncePer = held };
}
