using BenchmarkDotNet.Attributes;
using QVX.Sound;
using Vantra;
using Vantra.Audio;

namespace Bench;

/// <summary>
/// A second of everything that can sound at once in a race: both engines, tyres, nitro, wind, place, music and cues.
/// Target: under 100 ms, a tenth of a core, and nothing allocated.
/// </summary>
[MemoryDiagnoser, InProcess]
public class AudioBench
{
    private readonly float[] _second = new float[2 * Mixer.SampleRate];
    private GameLoop _loop = null!;
    private Recording _recording = null!;

    /// <summary>Ordered by cost, the most expensive engine first.</summary>
    [Params("obrecht_kelvane", "mizara_kado", "iskarne_umbrel")] public string Car = "";

    [GlobalSetup]
    public void Build()
    {
        QVX.GameApp.Register();
        _loop = new();
        _recording = new(_loop, new GameMix());
        AudioCore.Create();
        CarBank.Common.Load();
        SoundEvents.SetState(MusicControllerMixer.StateWeatherGroup, MusicControllerMixer.StateWeatherWet);
        foreach (var isRival in (bool[])[false, true])
        {
            CarBank.Of(Car).Load();
            var emitter = new SceneObject("sounds");
            Scenes.Active.Add(new SceneObject("car") { emitter });
            SoundEvents.SetParameter(SoundParameters.Rpm, 6000, emitter);
            SoundEvents.SetParameter(SoundParameters.Load, 1, emitter);
            SoundEvents.SetParameter(SoundParameters.Speed, 180, emitter);
            SoundEvents.SetParameter(SoundParameters.Skid, 1, emitter);
            string[] events = [isRival ? EventNames.RivalEngine(Car) : EventNames.Engine(Car), EventNames.Tyre, EventNames.Nitro, EventNames.Speed];
            foreach (var name in events) SoundEvents.Post(name, emitter);
        }
        var music = MusicControllerMixer.Instance!.Object;
        foreach (var name in (string[])[EventNames.AmbienceRace, EventNames.CountStart]) SoundEvents.Post(name, music);
        _recording.Run(2);
    }

    [GlobalCleanup]
    public void End() => _loop.Dispose();

    [Benchmark]
    public void SecondOfARace() => _recording.Mixer.Render(_second);
}
