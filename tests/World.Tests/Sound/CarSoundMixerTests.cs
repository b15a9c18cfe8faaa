using FixMath;
using QVX.Sound;
using QVX.Tutorial;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Tests.Audio;

public sealed class CarSoundMixerTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Recording _recording;
    private readonly Dictionary<string, int> _posts = [];
    private readonly Dictionary<string, float> _parameters = [];
    private readonly SceneObject _car = new("car") { new VYROCar { AutoSimulation = false } };

    private sealed class Probe(Dictionary<string, float> parameters) : Signal
    {
        public override void Set(string parameter, float value) => parameters[parameter] = value;
        public override bool Render(Span<float> left, Span<float> right) => true;
    }

    public CarSoundMixerTests()
    {
        Catalogue.Add(typeof(GameMix).Assembly);
        _recording = new(_loop, new Mixdown());
    }

    private VYROCar Vyro => _car.Get<VYROCar>()!;

    [Theory, InlineData(1), InlineData(0)]
    public void NitroIsPostedOnceHoweverLongItBurnsAtAnyTimeScale(float timeScale)
    {
        var sound = Create(CarSoundTypes.EngineSound, CarSoundTypes.NitroSound, CarSoundTypes.NitroStopSound);
        TimeScaler.Set(timeScale);
        for (var i = 0; i < 5; i++)
        {
            _recording.Step(.02);
            sound.LateTickFull(nitroActive: true);
        }
        sound.LateTickFull(nitroActive: false);
        sound.LateTickFull(nitroActive: false);

        Assert.Equal((1, 1), (_posts["NitroSound"], _posts["NitroStopSound"]));
    }

    [Fact]
    public void ASoundTypeWithoutADescriptionIsSilentAndLoggedOnce()
    {
        var warnings = new List<string>();
        GameLoop.Logged += message => warnings.Add(message.Text);
        var sound = Create(CarSoundTypes.EngineSound);
        for (var i = 0; i < 3; i++) sound.LateTickFull(nitroActive: true);

        Assert.Single(warnings, text => text.Contains("NitroSound"));
        Assert.Equal(warnings.Count, warnings.Distinct().Count());
    }

    [Fact]
    public void TheCarSetsItsEngineParametersWithinTheirRange()
    {
        var sound = Create(CarSoundTypes.EngineSound);
        sound.StartEngine(opponent: false);
        (Vyro.Rpm, Vyro.Gear) = (12000, 0);
        sound.LateTickFull(nitroActive: false);

        Assert.Equal((10000, 1), (_parameters[SoundParameters.Rpm], _parameters[SoundParameters.Gear]));
    }

    [Fact]
    public void AnOpponentHasAnEngineSoundButNoGearsAndNoWind()
    {
        var sound = Create(CarSoundTypes.EngineSound, CarSoundTypes.EngineSoundOpponent, CarSoundTypes.SpeedSound, CarSoundTypes.GearSound);
        sound.StartEngine(opponent: true);
        sound.TryPlayGearSelectorSound();

        Assert.Equal(["EngineSoundOpponent"], _posts.Keys);
    }

    [Fact]
    public void MutingAlsoStopsTheSoundsSharedByAllCars()
    {
        var sound = Create(CarSoundTypes.EngineSound, CarSoundTypes.SpeedSound);
        sound.StartEngine(opponent: false);
        Assert.All(sound.Sounds.Values, each => Assert.True(each.IsPlaying));
        sound.MuteSoundsImmediately();
        Assert.All(sound.Sounds.Values, each => Assert.False(each.IsPlaying));
    }

    /// <summary>A car may cross the finish line with nitro, and is then no longer updated.</summary>
    [Fact]
    public void NothingIsHeardOfACarWhoseEngineWasStopped()
    {
        var sound = Create(CarSoundTypes.EngineSound, CarSoundTypes.NitroSound);
        sound.StartEngine(opponent: false);
        sound.LateTickFull(nitroActive: true);
        sound.StopEngineSounds();
        sound.LateTickFull(nitroActive: true);
        Assert.All(sound.Sounds.Values, each => Assert.False(each.IsPlaying));
    }

    /// <summary>A long frame contains several steps, and during a pause there are none.</summary>
    [Fact]
    public void EachBackfireIsHeardOnceAtAnyFrameRate()
    {
        var sound = Create(CarSoundTypes.TurboBlowSound);
        var turbo = Vyro.CommonCar.PhysCar.Engine.Turbo;
        turbo.Set(new() { turboCharged = true, turboPressure = 1 });
        foreach (var pedal in (Fix64[])[Fix64.One, Fix64.Zero, Fix64.Zero]) turbo.Update((Fix64).02f, pedal, (Fix64)5000, Fix64.One);
        Assert.False(turbo.IsExhaustShooting);
        for (var frame = 0; frame < 2; frame++)
        {
            _loop.Step(0);
            sound.LateTickFull(nitroActive: false);
            sound.MuteSoundsImmediately(); // as if it had ended
            Assert.Equal(1, _posts["TurboBlowSound"]);
        }
    }

    public void Dispose() => _loop.Dispose();

    /// <summary>Creates a car whose first sound is its own, while the others are shared by all cars.</summary>
    private CarSoundMixer Create(params CarSoundTypes[] types)
    {
        string[] parameters = [SoundParameters.Rpm, SoundParameters.Gear];
        CarSoundDescr[] descriptions = [.. types.Select(type => new CarSoundDescr { Type = type, Event = "test " + type, Parameter = parameters })];
        var bank = new SoundBank("test car", () => new()
        {
            Events = [.. types.Select(type => new SoundEvent("test " + type, new Play(new(type.ToString(), _ =>
            {
                _posts[type.ToString()] = _posts.GetValueOrDefault(type.ToString()) + 1;
                return new Probe(_parameters);
            }))))],
        });
        var sound = new CarSoundMixer
        {
            SoundBank = bank, SpecificSounds = descriptions[..1], BaseInfo = new() { CarSoundDescriptions = descriptions },
        };
        _car.Add(sound);
        Scenes.Active.Add(_car);
        sound.Init();
        return sound;
    }
}
