using System.Diagnostics;
using System.Globalization;
using QVX.Race;

// Two bots race without a window: the phases, both times and the grades, on the console.
const string CarsPath = "content/cars/physics";

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var cars = CarsFile.Load(CarsPath);
string[] names = [.. args.Take(2)];
if (names.Length < 2 || !names.All(cars.ContainsKey))
{
    Console.Error.WriteLine($"RaceRun CAR CAR [METRES] [burnout]\nRuns a race between two bots and prints its results; 402 m by default. Run it from the root of the repository.\nCars: {string.Join(", ", cars.Keys.Order())}");
    return 2;
}
float distance = args.Length > 2 && float.TryParse(args[2], out float metres) ? metres : 402.336f;
bool isBurnout = args.Contains("burnout");

var race = Race();
var watch = Stopwatch.StartNew();
race.Run();
double milliseconds = watch.Elapsed.TotalMilliseconds;

var logic = race.Logic;
Console.WriteLine($"ticks: prepared {logic.PrepareTick}, burnout {logic.BurnoutTick}, staging {logic.MoveToStartTick}, start {logic.StartTick}, automatic start {logic.AutoStartTick}, end {race.Tick}");
foreach (var (name, car) in names.Zip(logic.Cars))
{
    var stats = logic.GetRaceStats(car);
    Console.WriteLine($"{name,-20} {logic.GetFinishedTime(car),7:0.000} s   60 mph {stats.Time60:0.00}   100 mph {stats.Time100:0.00}   " +
        $"top {stats.MaxVelocity * 3.6f:0} km/h   launch {stats.StartZoneGrade}   shifts {string.Join(' ', stats.Shifts)}");
}
Console.WriteLine($"winner: {(logic.GetWinner() is >= 0 and var winner ? names[winner] : "none")}");
Console.WriteLine($"{race.Tick} ticks in {milliseconds:0} ms, state {race.Hash:x16}");

bool isRepeated = Race().Run().Hash == race.Hash;
bool isRestored = Race().Run(race.Tick / 2).SimulateAndRestore(ticks: 50).Run().Hash == race.Hash;
Console.WriteLine($"repeated run: {Compare(isRepeated)}; restored halfway: {Compare(isRestored)}");
return isRepeated && isRestored ? 0 : 1;

static string Compare(bool isSame) => isSame ? "identical" : "DIFFERENT";

HeadlessRace Race() => new(distance, isBurnout,
    [.. names.Select(name => RaceCarFactory.CreateCar(cars[name], isWetAsphalt: false, RaceCarUpgradeParams.DefaultNitro))]);
