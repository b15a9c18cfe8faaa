using System.Globalization;
using QVX;
using QVX.Race;
using QVX.Sound;
using QVX.Tools;
using Sounds;
using Vantra;
using Vantra.Audio;

const string usage = """
    Writes what the game sounds like into WAV files, without a device.

        Sounds race [--car mizara_kado] [--rival selvane_aurel] [--burnout] [--dry] [--out race.wav]
        Sounds event NAME... [--seconds 4] [--out event.wav]     one after the other, as the game posts them
        Sounds measure [CAR...]                                  how near engines come to real ones; without a car all
        Sounds level CAR...                                      after its dials were turned: as loud as the others again
        Sounds cues                                              every short sound beside its neighbours
        Sounds --list                                            the names of the events

    The figures behind a file: loudness, highest peak, largest step between two samples.
    """;

GameApp.Register();
var options = new Dictionary<string, string>();
var names = new List<string>();
for (var i = 0; i < args.Length; i++)
{
    if (args[i] is "--burnout" or "--dry" or "--list") options[args[i]] = "";
    else if (args[i].StartsWith("--", StringComparison.Ordinal) && i + 1 < args.Length) options[args[i]] = args[++i];
    else names.Add(args[i]);
}

using var loop = new GameLoop();
var recording = new Recording(loop, new GameMix());
switch (names)
{
    case ["race"]:
        var race = new QuickRace
        {
            Car = options.GetValueOrDefault("--car", "mizara_kado"), Rival = options.GetValueOrDefault("--rival", "selvane_aurel"),
            HasBurnout = options.ContainsKey("--burnout"), IsWet = !options.ContainsKey("--dry"),
        };
        var mix = new MixTable(recording);
        Console.WriteLine(RaceRecording.Make(race, recording, mix.Watch) ? "won" : "lost");
        mix.Print();
        return Save("race.wav");
    case ["event", _, ..]:
        AudioCore.Create();
        GameBanks.Interface.Load(); // the game loads it in the background during its first frames
        foreach (var name in names.Skip(1))
        {
            if (SoundEvents.Post(name, MusicControllerMixer.Instance!.Object) == 0) Console.Error.WriteLine($"\"{name}\" makes no sound.");
            recording.Run(double.Parse(options.GetValueOrDefault("--seconds", "4"), CultureInfo.InvariantCulture));
        }
        return Save("event.wav");
    case ["measure", .. var cars]:
        MeasuresTable.Print(cars);
        return 0;
    case ["level", _, ..]:
        foreach (var car in names.Skip(1)) EngineLevels.Set($"content/cars/sound/{car}.json");
        return 0;
    case ["cues"]:
        CuesTable.Print();
        return 0;
    case [] when options.ContainsKey("--list"):
        foreach (var field in typeof(EventNames).GetFields()) Console.WriteLine(field.GetValue(null));
        return 0;
    default:
        Console.Error.WriteLine(usage);
        return 2;
}

int Save(string name)
{
    var path = options.GetValueOrDefault("--out", name);
    recording.Save(path);
    var samples = recording.Middle;
    var step = samples.Skip(1).Zip(samples, (a, b) => Math.Abs(a - b)).Max();
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
        $"{path}: {recording.Seconds:0.0} s, {Loudness.Of(samples):0.0} LUFS, peak {recording.Samples.Max(Math.Abs):0.00}, step {step:0.00}"));
    return 0;
}
