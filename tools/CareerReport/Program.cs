using System.Diagnostics;
using System.Globalization;
using Balance;
using QVX.BackEnd;
using QVX.Careers;
using QVX.Content;
using QVX.SerializationData.Balance.Impl;

// CareerReport [players of each kind] [content folder] [first seed]
// Simulates whole careers with the current content, and long sessions of players who are after money.
const int DefaultPlayers = 20;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var players = args.Length > 0 ? int.Parse(args[0]) : DefaultPlayers;
var folder = args.ElementAtOrDefault(1) ?? "content";
var firstSeed = args.Length > 2 ? int.Parse(args[2]) : 0; // a different seed gives different players

var errors = new ContentErrors();
if (ContentBuild.Run(folder, errors) is not { } build)
{
    foreach (var error in errors.All) Console.Error.WriteLine(error);
    return 1;
}

var watch = Stopwatch.StartNew();
var balance = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(build.Package)));
var rules = balance.Get<GameBalance>();
var city = CityContent.Load(build.CityPackage);
var times = new RaceTimes(rules, build.Cars);

var diaries = Enumerable.Range(0, players * PlayerType.All.Length).AsParallel().AsOrdered().Select(number =>
{
    using var career = new Career(PlayerType.All[number % PlayerType.All.Length], balance, city, times, seed: firstSeed + number);
    return career.Play();
}).ToArray();

var classes = rules.CampaignClasses.OrderBy(campaign => campaign.Order).Select(campaign => campaign.AllowedCarClass.Name).ToArray();
var table = new CareerTable(classes);
var careers = PlayerType.All.Select((person, kind) => (person, diaries.Where((_, number) => number % PlayerType.All.Length == kind).ToArray())).ToArray();
table.Write(Console.Out, careers);
CareerTable.WriteTimesBeforeRivals(Console.Out, careers);
Console.WriteLine($"{diaries.Length} careers in {watch.Elapsed.TotalSeconds:0} s");

var evenings = (from person in PlayerType.All.Take(2) from way in Enum.GetValues<Strategy>() from place in new[] { 0, 2, 4 } from seed in Enumerable.Range(firstSeed, players) select (person, way, place, seed))
    .AsParallel().AsOrdered().Select(evening =>
    {
        using var career = new Career(evening.person, balance, city, times, evening.seed);
        return (evening.person, evening.way, evening.place, Earned: career.MeasureEarnings(evening.place, evening.way));
    }).ToArray();
table.WriteEarnings(Console.Out, evenings);
return 0;
