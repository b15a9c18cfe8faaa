/*
 * Turns the command line into options and names, then lets the pattern of the names choose one
 * command. The game loop and the recording are set up before that choice; the race and event
 * commands fill the recording and end in Save, which writes and measures it. The exit code is 2
 * when no command matches.
 */
using System.Globalization;
using QVX;
using QVX.Race;
using QVX.Sound;
using QVX.Tools;
using Sounds;
using Vantra;
using Vantra.Audio;

const string usage = """
    Writes the game's sounds to WAV files. It needs no sound device.

        Sounds race [--car mizara_kado] [--rival selvane_aurel] [--burnout] [--dry] [--out race.wav]
                                       a whole race, on a wet strip unless --dry is given
        Sounds event NAME... [--seconds 4] [--out event.wav]
                                       these sounds one after the other, each for so many seconds
        Sounds measure [CAR...]        compares the sound of engines with measurements of real ones; one car of each kind by default
        Sounds level CAR...            adjusts the volume of engines to that of all others, after a change to their files in content/cars/sound
        Sounds cues                    lists the loudness and length of all short sounds
        Sounds --list                  lists the names for "event"

    For each file it prints the loudness, the peak and the largest step between two samples.
    """;

GameApp.Register();
var options = new Dictionary<string, string>();
var names = new List<string>();
for (var i = 0; i < args.Length; i++)
{
    // An option with a value takes the next argument, whatever it is. As the last argument it has
    // none and counts as a name: so "--help" alone reaches its case below, while "race --out"
    // matches no command and prints the usage.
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
        // Made before the race runs, because its constructor asks the recording for the buses that
        // Print reads afterwards.
        var mix = new MixTable(recording);
        Console.WriteLine(RaceRecording.Make(race, recording, mix.Watch) ? "won" : "lost");
        mix.Print();
        return Save("race.wav");
    // Needs at least one name after "event"; without one, the usage is printed.
    case ["event", _, ..]:
        AudioCore.Create();
        GameBanks.Interface.Load(); // the game loads it in the background during its first frames
        foreach (var name in names.Skip(1))
        {
            // A name without sound still gets its seconds of recording, so the sounds after it
            // keep their places in the file.
            if (SoundEvents.Post(name, MusicControllerMixer.Instance!.Object) == 0) Console.Error.WriteLine($"\"{name}\" plays no sound; --list shows all names.");
            recording.Run(double.Parse(options.GetValueOrDefault("--seconds", "4"), CultureInfo.InvariantCulture));
        }
        return Save("event.wav");
    case ["measure", .. var cars]:
        MeasuresTable.Print(cars);
        return 0;
    case ["level", _, ..]:
        // The path is relative, so this must run from the folder that holds content. Each file is
        // overwritten in turn.
        foreach (var car in names.Skip(1)) EngineLevels.Set($"content/cars/sound/{car}.json");
        return 0;
    case ["cues"]:
        CuesTable.Print();
        return 0;
    case [] when options.ContainsKey("--list"):
        foreach (var field in typeof(EventNames).GetFields()) Console.WriteLine(field.GetValue(null));
        return 0;
    case ["--help"]:
        Console.WriteLine(usage);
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
    // Pairs each sample with the one before it: .1, .4, .3 gives steps of .3 and .1, so .3. A
    // click shows as a large step.
    var step = samples.Skip(1).Zip(samples, (a, b) => Math.Abs(a - b)).Max();
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
        $"{path}: {recording.Seconds:0.0} s, {Loudness.Of(samples):0.0} LUFS, peak {recording.Samples.Max(Math.Abs):0.00}, step {step:0.00}"));
    return 0;
}
