/*
 * Writes two console tables, one after the other, which share no state. The first builds car
 * descriptions in code and hands each through Show to StripRun.Measure, whose driver follows a
 * fixed throttle and shift rule. The second reads car descriptions from JSON files and times each
 * over three distances with HeadlessRace.
 */
using System.Numerics;
using Newtonsoft.Json;
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Race;
using Strip;
using Vyro;

// Prints the performance of cars: first of some simple ones, which show whether the physics is plausible, then of the game's own.
ShowPlausibility();
ShowCars(args.Length > 0 ? args[0] : "content/cars/physics");

static void ShowPlausibility()
{
    Console.WriteLine($"{"",-32}{"launch",8}{"0-60",8}{"0-100",8}{"1/4 mile",10}{"at",6}{"top",6}");
    // These two are so weak that they gain speed for minutes.
    Show("default, automatic", new CarDesc(), float.MaxValue, steps: 10000);
    CarDesc manual = new() { transmission = { gearShiftType = GearShiftType.Manual } };
    Show("default, shifts at 7400", manual, 7400, steps: 10000);
    Show("400 N m, rear drive", Strong());
    Show("400 N m, rear drive, drag tyres", Strong(tyres: TyreType.Drag));
    Show("400 N m, front drive", Strong(GearType.GEAR_FWD));
    Show("400 N m, AWD", Strong(GearType.GEAR_AWD));
    Show("400 N m, 4WD", Strong(GearType.GEAR_4WD));
    // The clutch limit rises with the torque, since the default of 900 would only equal this
    // engine's peak.
    Show("900 N m, rear drive, drag tyres", Strong(tyres: TyreType.Drag, torque: 900, clutch: 1500));
}

// The driver shifts up once the revs reach shiftRpm, so float.MaxValue means it never does.
static void Show(string name, CarDesc desc, float shiftRpm = 7200, int steps = 2000)
{
    Vector3[] wheels =
        [new(-0.75f, 0.45f, 1.3f), new(0.75f, 0.45f, 1.3f), new(-0.75f, 0.45f, -1.3f), new(0.75f, 0.45f, -1.3f)];
    Timing t = StripRun.Measure(new FullCarDesc(desc, wheels, 0), pedal: 0.5f, shiftRpm, steps);
    // A time of 0.00 means the mark was not reached within the given steps, because Timing starts
    // at zero.
    Console.WriteLine(
        $"{name,-32}{t.LaunchRpm,8:0}{t.To60,8:0.00}{t.To100,8:0.00}" +
        $"{t.QuarterMile,10:0.00}{t.QuarterMileSpeed,6:0}{t.TopSpeed,6:0}");
}

static CarDesc Strong(
    GearType drive = GearType.GEAR_RWD, TyreType tyres = TyreType.Sport, float torque = 400, float clutch = 900)
{
    var desc = new CarDesc
    {
        weight =
        {
            mass = 1500, frontPercent = 52, upPercent = 35,
            bounds = { center = new(0, 0.6f, 0), extents = new(0.9f, 0.7f, 2.2f) },
        },
        engine = { maxTorque = torque, maxTorqueRPM = 4500 },
        gearBox = { gears = [3.4f, 2.2f, 1.6f, 1.25f, 1, 0.85f] },
        transmission = { gearType = drive, gearShiftType = GearShiftType.Manual, clutchMaxTorque = clutch },
    };
    // Tyre is a reference type, so writing through the loop variable changes the tyres of desc
    // itself.
    foreach (CarDesc.Tyre tyre in new[] { desc.frontTyre, desc.rearTyre })
        (tyre.tyreType, tyre.width, tyre.profile, tyre.discDiam) = (tyres, 255, 40, 18);
    return desc;
}

// Times in seconds, driven by the game's own opponent.
static void ShowCars(string directory)
{
    Console.WriteLine($"\n{"",-20}{"1/8",8}{"1/4",8}{"1/2 mile",10}");
    // Enumeration order is not guaranteed, so sorting keeps the rows comparable between runs. A
    // missing directory throws here, after the first table is out.
    foreach (string path in Directory.EnumerateFiles(directory, "*.json").Order())
    {
        var desc = JsonConvert.DeserializeObject<FullCarDesc>(File.ReadAllText(path))!;
        string name = Path.GetFileNameWithoutExtension(path);
        // Distances are in metres: a mile is 1609.344, and an eighth of it 201.168.
        Console.WriteLine($"{name,-20}{Race(201.168f),8:0.00}{Race(402.336f),8:0.00}{Race(804.672f),10:0.00}");

        float Race(float distance)
        {
            // A new car for each distance keeps one race's end state out of the next.
            CommonCar car = RaceCarFactory.CreateCar(desc, isWetAsphalt: false, RaceCarUpgradeParams.Empty);
            return new HeadlessRace(distance, isBurnout: false, car).Run().Logic.GetFinishedTime(car);
        }
    }
}
