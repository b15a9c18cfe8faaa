using System.Globalization;
using QVX.Race;
using QVX.Sound;
using Vantra.Audio;

namespace Sounds;

/// <summary>The loudness of each part of the mix during a race, in LUFS.</summary>
internal sealed class MixTable
{
    private const int Width = 10;

    private static readonly string[] Buses =
        [GameMix.Engine, GameMix.Rival, GameMix.Tyres, GameMix.Nitro, GameMix.Wind, GameMix.Cues, GameMix.Ambience, GameMix.MusicBus];

    private readonly Recording _recording;
    private readonly IReadOnlyList<float>[] _parts;
    private readonly List<double> _shifts = [];
    private double _burnout, _line, _start, _end;
    private bool _isShifting;

    public MixTable(Recording recording) => (_recording, _parts) = (recording, [.. Buses.Select(recording.RecordBus)]);

    /// <summary>Called after each frame. Records when the phases of the race begin.</summary>
    public void Watch(DragRace race)
    {
        var (now, mode) = (_recording.Seconds, race.DragRaceProvider);
        if (mode.IsBurnout && !mode.RaceIsBurnouted) (_burnout, _line) = (_burnout == 0 ? now : _burnout, now);
        if (mode.RaceIsStarted && _start == 0) _start = now;
        // Beyond the finish line, time slows down, and the sound is no longer that of a race.
        if (mode.PlayerCar?.Vyro is not { } car || car.Position.X >= race.FinishPosition.X) return;
        _end = now;
        if (car is { IsShifting: true, Gear: > 0 } && !_isShifting && mode.RaceIsStarted) _shifts.Add(now);
        _isShifting = car.IsShifting;
    }

    public void Print()
    {
        (string Name, double From, double To)[] moments =
            [("burnout", _burnout, _line), ("launch", _start, _start + 2), ("middle", _start + 2, _end - 3), ("last 3 s", _end - 3, _end)];
        moments = [.. moments.Where(moment => moment.To > moment.From)];
        Row("LUFS", moments.Select(moment => moment.Name));
        foreach (var (name, samples) in Buses.Zip(_parts))
            Row(name, moments.Select(moment => Level(samples, moment.From, moment.To).ToString("0.0", CultureInfo.InvariantCulture)));
        Row("shifts, dB", _shifts.Select(shift => FallInShift(_parts[0], shift).ToString("0.0", CultureInfo.InvariantCulture)));
    }

    /// <summary>Returns how far the engine's level drops during a gear change. After a drop of more than 14 dB it is no longer audible.</summary>
    private static double FallInShift(IReadOnlyList<float> engine, double shift)
    {
        const double Before = .2, Longest = .6, Window = .05;
        var (from, step) = ((int)(shift * Mixer.SampleRate), (int)(Window * Mixer.SampleRate));
        var least = Enumerable.Range(0, (int)(Longest / Window)).Select(i => from + i * step).Where(at => at + step <= engine.Count).Min(at => Power(at, step));
        return 10 * Math.Log10(least / Power(from - (int)(Before * Mixer.SampleRate), (int)(Before * Mixer.SampleRate)));

        double Power(int at, int length) => 1e-12 + engine.Skip(at).Take(length).Average(sample => (double)sample * sample);
    }

    private static float Level(IReadOnlyList<float> samples, double from, double to) =>
        Loudness.Of([.. samples.Skip((int)(from * Mixer.SampleRate)).Take((int)((to - from) * Mixer.SampleRate))]);

    private static void Row(string name, IEnumerable<string> values) =>
        Console.WriteLine(name.PadRight(Width) + string.Concat(values.Select(value => value.PadLeft(Width))));
}
