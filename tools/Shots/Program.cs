using QVX;
using Shots;
using Vantra;
using Vantra.Ui;

const string usage = """
    Takes pictures of scenes and templates, without a display.

        Shots NAME... [--at 0,0.5,2] [--size 1920x1080] [--out shots] [--do SCRIPT] [--tier low|medium|high]
        Shots --list

    Without --at the picture is taken after half a second; with --real after one and a half, when a page has come in.
    NAME may end in * for all that begin so. SCRIPT is a list of moments and inputs, by the pixels of the picture:
        "0.5 click 960 540; 1 type hello; 1.2 key Return; 1.5 hold Space 4; 2 drag 100 100 400 100; 2.5 wheel 960 540 -3"
        "0.5 pad Down; 1 pad South; 1.5 pad RightShoulder 4": a gamepad's buttons by their place, South confirms and East leads back
    --lang de,fr speaks other languages.
    --texts takes no picture, but names what is cut off, broken inside a word or under 75 % of its size, in all languages without --lang.
    --still takes no picture, but names what moves on pages that the window takes for still ones.
    --cross takes no picture, but names what a gamepad's cross does not lead to.
    --real runs the time before a picture at the pace of the clock, for what waits on other threads.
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
            case "--lang": options.Languages = args[++i].Split(','); break;
            case "--texts": options.ChecksTexts = true; break;
            case "--still": options.ChecksStillness = true; break;
            case "--cross": options.ChecksCross = true; break;
            case var name: names.Add(name); break;
        }
    }
    if (names.Count == 0) throw new FormatException("Which scene?");
    if (options.Moments is []) options.Moments = [options.IsReal ? 1.5 : .5];
}
catch (Exception e) when (e is FormatException or ArgumentException or IndexOutOfRangeException)
{
    Console.Error.WriteLine($"{e.Message}\n\n{usage}");
    return 2;
}

var wanted = names.SelectMany(Matches).ToArray();
if (options.ChecksTexts)
    return TextCheck.Run(wanted, options.Languages.Length > 0 ? options.Languages : [.. Locales.All.Select(locale => locale.Code)]) ? 0 : 1;
if (options.ChecksStillness) return StillCheck.Run(wanted, options) ? 0 : 1;
if (options.ChecksCross) return CrossCheck.Run(wanted, options) ? 0 : 1;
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
    if (found.Length == 0) Console.Error.WriteLine($"Nothing is called \"{name}\"; --list names what can be opened.");
    return found;
}
