using System.Diagnostics;
using System.Globalization;
using QVX.Race;

// Two bots race without a window: the phases, both times and the grades, on the console.
const string Usage = "RaceRun CARS.JSON FIRST SECOND [METRES] [burnout]\nCars are named as in the file; the distance is a quarter mile unless given.";

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args.Length < 3)
{
    Console.Error.WriteLine(Usage);
    return 2;
}

var cars = CarsFile.Load(args[0]);
string[] names = [args[1], args[2]];
if (names.FirstOrDefault(name => !cars.ContainsKey(name)) is { } unknown)
{
    Console.Error.WriteLine($"{args[0]} has no {unknown}. It has {string.Join(", ", cars.Keys)}");
    return 2;
}
float distance = args.Length > 3 && float.TryParse(args[3], out float metres) ? metres : 402.336f;
bool isBurnout = args.Contains("burnout");

var race = Race();
var watch = Stopwatch.StartNew();
race.Run();
double milliseconds = watch.Elapsed.TotalMilliseconds;

var logic = race.Logic;
Console.WriteLine($"prepared {logic.PrepareTick}, burnt out {logic.BurnoutTick}, on the line {logic.MoveToStartTick}, start {logic.StartTick}, automatic start {logic.AutoStartTick}, end {race.Tick}");
foreach (var (name, car) in names.Zip(logic.Cars))
{
    var stats = logic.GetRaceStats(car);
    Console.WriteLine($"{name,-20} {logic.GetFinishedTime(car),7:0.000} s   60 mph {stats.Time60:0.00}   100 mph {stats.Time100:0.00}   " +
        $"top {stats.MaxVelocity * 3.6f:0} km/h   launch {stats.StartZoneGrade}   shifts {string.Join(' ', stats.Shifts)}");
}
Console.WriteLine($"winner: {(logic.GetWinner() is >= 0 and var winner ? names[winner] : "nobody")}");
Console.WriteLine($"{race.Tick} ticks in {milliseconds:0} ms, state {race.Hash:x16}");

bool isSame = Race().Run().Hash == race.Hash;
Console.WriteLine($"run again: {(isSame ? "the same to the last bit" : "DIFFERENT")}");
return isSame ? 0 : 1;

HeadlessRace Race() => new(distance, isBurnout,
    [.. names.Select(name => RaceCarFactory.CreateCar(cars[name], isWetAsphalt: false, RaceCarUpgradeParams.DefaultNitro))]);
