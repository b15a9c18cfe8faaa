using QVX.Sound;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Tests;

public sealed class SoundTests
{
    private static readonly RangeRPM Range = new()
    {
        CurvePoints =
        [
            new() { Rpm = 1000, Volume = 0, Pitch = .5f, UseLoadOnPitch = true, LoadMult = .2f }, new() { Rpm = 2000, Volume = 1, Pitch = 1 },
            new() { Rpm = 4000, Volume = 0, Pitch = 2 },
        ],
    };

    [Theory]
    [InlineData(999, null, null)]
    [InlineData(1000, 0f, .7f)]
    [InlineData(1500, .5f, .95f)]
    [InlineData(2000, 1f, 1f)]
    [InlineData(3000, .5f, 1.5f)]
    [InlineData(4000, null, null)]
    public void ARecordingIsUsedForItsRangeOfEngineSpeeds(float rpm, float? volume, float? pitch)
    {
        var blend = Range.Blend(rpm, load: 1);
        Assert.Equal((volume, pitch), (blend?.Volume, blend?.Pitch));
    }

    [Fact]
    public void SceneMusicOnlyDependsOnTheMusicVolume()
    {
        using var loop = new GameLoop();
        var mix = new GameMix();
        var recording = new Recording(loop, mix);
        var tone = new Clip("tone", [.. Enumerable.Range(0, Mixer.SampleRate).Select(i => .5f * MathF.Sin(.1f * i))]);
        Scenes.Active.Add(new SceneObject("radio") { new AudioSource { Clip = tone }, new MusicController { PlayOnAwake = true } });

        mix.Effects.Volume = 0;
        recording.Run(.5);
        Assert.InRange(recording.Samples.TakeLast(4800).Max(Math.Abs), .3f, .6f);
        mix.Music.Volume = 0;
        recording.Run(.5);
        Assert.InRange(recording.Samples.TakeLast(4800).Max(Math.Abs), 0, 1e-4f);
    }

    [Fact]
    public void NitroIsAudibleAgainAfterTheCarWasMuted()
    {
        using var loop = new GameLoop();
        var recording = new Recording(loop, new Mixdown());
        var sound = new CarSound { NitroSounds = new() { Clips = [new("nitro", new float[Mixer.SampleRate])] } };
        var car = new SceneObject("car") { new VYROCar { AutoSimulation = false }, sound };
        Scenes.Active.Add(car);
        sound.Init(revLimiter: 7000, CarSound.Mode.DragRace);
        sound.MuteSoundsImmediately();
        sound.UnMuteSoundImmediately();

        recording.Step(.02);
        sound.LateTickFull(nitroActive: true);

        var nitro = car.GetAllBelow<AudioSource>(includeInactive: true).Single(source => source.Object.Name == "NitroSound");
        Assert.Equal((true, 1), (nitro.IsPlaying, nitro.Volume));
    }

    [Fact]
    public void ARandomPickIsNeverRepeatedImmediately()
    {
        var (randomer, list) = (new Randomer(), new List<int> { 1, 2, 3 });
        var picks = Enumerable.Range(0, 50).Select(_ => randomer.GetNextIdx(list)).ToArray();

        Assert.All(picks.Zip(picks.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal([0, 1, 2], picks.Distinct().Order());
    }
}
