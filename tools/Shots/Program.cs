using QVX;
using Shots;
using Vantra;
using Vantra.Ui;

const string usage = """
    Takes pictures of scenes and templates. It needs no display. ./picture builds it and passes its own arguments on.

        Shots NAME... [OPTION...]   takes pictures of these scenes and templates; "Gallery/*" means all whose names begin with "Gallery/"
        Shots --list                lists the names

    Options:
        --at 0,0.5,2                when to take a picture, in seconds; 0.5 by default, 1.5 with --real
        --size 1920x1080            the size in pixels
        --out shots                 the folder for the pictures
        --tier low|medium|high      the graphics quality, medium by default
        --lang de,fr                takes the pictures in each of these languages, in a folder each
        --real                      runs at the speed of the clock, for pages that load data on other threads
        --do SCRIPT                 sends input, see below

    Checks take no pictures, and exit with 1 if they find a fault:
        --texts                     lists texts that are cut off, broken inside a word or below 75 % of their size; in all languages without --lang
        --still                     lists how often the window redraws each page, and movement that it would miss
        --cross                     lists controls that cannot be reached with a gamepad's D-pad

    A script is a list of inputs, separated by ";". Each has a time in seconds, an action, and places in pixels from the upper left corner:
        "0.5 click 960 540; 1 type hello; 1.2 key Return; 1.5 hold Space 4; 2 drag 100 100 400 100; 2.5 wheel 960 540 -3"
        "0.5 pad Down; 1 pad South; 1.5 pad RightShoulder 4"   a gamepad's buttons by their position: South confirms, East goes back
    """;

GameApp.Register();
var names = new List<string>();
var options = new Options();
try
{
    for (var i = 0; i < args.Length; i++)
    {
        switch (args[i])
        {
            case "--help":
                Console.WriteLine(usage);
                return 0;
            case "--list":
                foreach (var entry in Catalogue.Entries.Where(ScreenshotMaker.CanShow)) Console.WriteLine(entry.Address);
                return 0;
            case "--at": options.Moments = [.. args[++i].Split(',').Select(Options.Number).Order()]; break;
            case "--size": options.Size = Options.ParseSize(args[++i]); break;
            case "--out": options.Folder = args[++i]; break;
            case "--do": options.Script = InputScript.Parse(args[++i]); break;
            case "--tier": options.Tier = Enum.Parse<QualityLevel>(args[++i], ignoreCase: true); break;
            case "--real": options.IsReal = true; break;
            case "--lang": options.Languages = Options.ParseLanguages(args[++i]); break;
            case "--texts": options.ChecksTexts = true; break;
            case "--still": options.ChecksStillness = true; break;
            case "--cross": options.ChecksCross = true; break;
            case var name: names.Add(name); break;
        }
    }
    if (names.Count == 0) throw new FormatException("Name at least one scene or template.");
    if (options.Moments is []) options.Moments = [options.IsReal ? 1.5 : .5];
}
catch (Exception e) when (e is FormatException or ArgumentException or IndexOutOfRangeException)
{
    Console.Error.WriteLine($"{(e is IndexOutOfRangeException ? $"{args[^1]} needs a value." : e.Message)}\n\n{usage}");
    return 2;
}

var wanted = names.SelectMany(Matches).ToArray();
if (options.ChecksTexts)
    return TextCheck.Run(wanted, options.Languages.Length > 0 ? options.Languages : [.. Locales.All.Select(locale => locale.Code)]) ? 0 : 1;
if (options.ChecksStillness) return RedrawCheck.Run(wanted, options) ? 0 : 1;
if (options.ChecksCross) return GamepadCheck.Run(wanted, options) ? 0 : 1;
return wanted.All(Take) && wanted.Length > 0 ? 0 : 1;

bool Take(CatalogueEntry entry)
{
    try
    {
        return ScreenshotMaker.Take(entry, options);
    }
    catch (InvalidDataException e)
    {
        Console.Error.WriteLine($"{entry.Address}: {e.Message}");
        return false;
    }
}

static IEnumerable<CatalogueEntry> Matches(string name)
{
    var found = name.EndsWith('*')
        ? Catalogue.Entries.Where(ScreenshotMaker.CanShow).Where(entry => entry.Address.StartsWith(name[..^1], StringComparison.Ordinal)).ToArray()
        : Catalogue.Find(name) is { } one && ScreenshotMaker.CanShow(one) ? [one] : [];
    if (found.Length == 0) Console.Error.WriteLine($"There is no scene or template \"{name}\"; --list shows their names.");
    return found;
}
