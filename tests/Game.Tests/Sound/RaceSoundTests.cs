using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.Render;
using QVX.Sound;
using QVX.Tools;
using Vantra;
using Vantra.Audio;

namespace QVX.Tests.Audio;

[Trait("Length", "long")]
public class RaceSoundTests
{
    /// <summary>Records a whole race as the player hears it.</summary>
    [Fact]
    public void ARaceIsAudibleFromTheLightsToTheFinish()
    {
        GameApp.Register();
        using var loop = new GameLoop();
        var recording = new Recording(loop, new GameMix());
        var (own, rival) = (recording.RecordBus(GameMix.Engine), recording.RecordBus(GameMix.Rival));
        var moments = new List<(double Seconds, float Rpm)>();
        var heard = new HashSet<uint>();

        RaceRecording.Make(new() { Distance = Distance.Distance18, Car = "mizara_kado", Rival = "selvane_aurel", IsWet = true }, recording, race =>
        {
            var car = race.DragRaceProvider.PlayerCar!;
            if (race.DragRaceProvider.RaceIsStarted && race.IsWin is null) moments.Add((recording.Seconds, car.RPM!.Rpm));
            Span<SoundEvents.Playing> playing = stackalloc SoundEvents.Playing[10];
            foreach (var emitter in car.Sound!.Sounds.Values.Select(sound => sound.Go).Append(MusicControllerMixer.Instance!.Object))
                foreach (var sound in playing[..SoundEvents.GetPlaying(emitter, playing)]) heard.Add(sound.EventId);
        });

        string[] expected =
        [
            EventNames.Engine("mizara_kado"), EventNames.Speed, EventNames.Tyre, EventNames.Gear, EventNames.Nitro, EventNames.NitroStop,
            EventNames.BlowOff, EventNames.CountRegular, EventNames.CountStart, EventNames.PerfectShift, EventNames.Finish, EventNames.AmbienceRace,
        ];
        Assert.All(expected, name => Assert.True(heard.Contains(SoundEvents.IdOf(name)), name));
        // JIT compilation allocates a little; a single object per audio block would add up to a megabyte.
        Assert.InRange(recording.AllocatedBytes, 0, 50_000);
        Assert.InRange(recording.Samples.Max(Math.Abs), .4f, .92f);
        Assert.InRange(Loudness.Of(recording.Middle), -20, -13);
        // Both cars are equally fast and drive side by side.
        var start = (int)(moments[0].Seconds * Mixer.SampleRate);
        var length = (int)(moments[^1].Seconds * Mixer.SampleRate) - start;
        Assert.InRange(Loudness.Of([.. own.Skip(start).Take(length)]) - Loudness.Of([.. rival.Skip(start).Take(length)]), 4, 14);
        Assert.True(FollowsRevs([.. own], moments) > .6);
    }

    /// <summary>At high quality, the camera is switched off and drawn by the post-processor.</summary>
    [Fact]
    public void ARivalFarAwayIsHardlyHeardAtHighGraphicsQuality()
    {
        GameApp.Register();
        using var loop = new GameLoop();
        var recording = new Recording(loop, new GameMix());
        var rival = recording.RecordBus(GameMix.Rival);
        Scenes.Load("RaceDragStripV2Night");
        var settings = RaceStage.Settings();
        settings.PlayerCustomization = Customize.CreateDefault();
        DragRace.Current!.SetupSettings("", settings);
        recording.Run(1);
        GraphicsController.ActiveInstance!.ApplyQuality(QualityLevel.High, overrideAuto: false);
        var near = MeasureLevel();
        var car = DragRace.Current.DragRaceProvider.OpponentCar!.Interpolation!;
        car.AddOffset(new(300, 0, 0));
        car.ForceUpdateTransform();
        Assert.InRange(MeasureLevel(), 0, near / 5);

        float MeasureLevel()
        {
            recording.Run(1);
            return rival.TakeLast(Mixer.SampleRate / 2).Max(Math.Abs);
        }
    }

    /// <summary>Returns the share of moments at a steady engine speed in which a six-cylinder engine's main order, the third, stands out.</summary>
    private static double FollowsRevs(float[] samples, List<(double Seconds, float Rpm)> moments)
    {
        const int Length = 8192;
        var half = (double)Length / 2 / Mixer.SampleRate;
        var (steady, right) = (0, 0);
        for (var i = 10; i < moments.Count - 10; i += 10)
        {
            var (seconds, rpm) = moments[i];
            if (Math.Abs(moments[i + 5].Rpm - moments[i - 5].Rpm) > 150 || rpm < 3000) continue;
            steady++;
            var spectrum = new Spectrum(samples, (int)((seconds - half) * Mixer.SampleRate), Length);
            var third = spectrum.Around(3 * rpm / 60, 2);
            if (third > 4 * spectrum.Around(2.75 * rpm / 60, 2) && third > 4 * spectrum.Around(3.25 * rpm / 60, 2)) right++;
        }
        return steady < 5 ? 0 : (double)right / steady;
    }
}
