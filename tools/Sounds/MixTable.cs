using System.Globalization;
using QVX.Race;
using QVX.Sound;
using Vantra.Audio;

namespace Sounds;

/// <summary>How loud the parts of a race are beside each other, in LUFS.</summary>
internal sealed class MixTable
{
    private const int Width = 10;

    private static readonly string[] Buses =
        [GameMix.Engine, GameMix.Rival, GameMix.Tyres, GameMix.Nitro, GameMix.Wind, GameMix.Cues, GameMix.Ambience, GameMix.MusicBus];

    private readonly Recording _recording;
    private readonly IReadOnlyList<float>[] _parts;
    private double _burnout, _line, _start, _end;

    public MixTable(Recording recording) => (_recording, _parts) = (recording, [.. Buses.Select(recording.Listen)]);

    /// <summary>Called after every frame: notes when the phases of the race begin.</summary>
    public void Watch(DragRace race)
    {
        var (now, mode) = (_recording.Seconds, race.DragRaceProvider);
        if (mode.IsBurnout && !mode.RaceIsBurnouted) (_burnout, _line) = (_burnout == 0 ? now : _burnout, now);
        if (mode.RaceIsStarted && _start == 0) _start = now;
        // Beyond the line time slows down, and what is heard is no race any more.
        if (mode.PlayerCar?.Vyro is { } car && car.Position.X < race.FinishPosition.X) _end = now;
    }

    public void Print()
    {
        (string Name, double From, double To)[] moments =
            [("burnout", _burnout, _line), ("launch", _start, _start + 2), ("middle", _start + 2, _end - 3), ("last 3 s", _end - 3, _end)];
        moments = [.. moments.Where(moment => moment.To > moment.From)];
        Row("LUFS", moments.Select(moment => moment.Name));
        foreach (var (name, samples) in Buses.Zip(_parts))
            Row(name, moments.Select(moment => Level(samples, moment.From, moment.To).ToString("0.0", CultureInfo.InvariantCulture)));
    }

    private static float Level(IReadOnlyList<float> samples, double from, double to) =>
        Loudness.Of([.. samples.Skip((int)(from * Mixer.SampleRate)).Take((int)((to - from) * Mixer.SampleRate))]);

    private static void Row(string name, IEnumerable<string> values) =>
        Console.WriteLine(name.PadRight(Width) + string.Concat(values.Select(value => value.PadLeft(Width))));
}
