using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Q2X.RaceServer.Common;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>How the cars drive: one file a car, named like its model.</summary>
public sealed class CarDescriptions
{
    // Shifts shorter than this make bots skip gears.
    private const float ShortestShift = 0.13f;

    private static readonly JsonSerializer Strict = JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error });

    private readonly SortedDictionary<string, JObject> _files = new(StringComparer.Ordinal);

    public CarDescriptions(string folder, ContentErrors errors)
    {
        foreach (var file in Directory.GetFiles(folder, "*.json"))
        {
            try
            {
                using var reader = new JsonTextReader(File.OpenText(file));
                var description = JObject.Load(reader);
                Read(description).CarDesc.Validate();
                _files.Add(Path.GetFileNameWithoutExtension(file), description);
            }
            catch (JsonReaderException e)
            {
                errors.Add(new Place(file, e.LineNumber), e.Message);
            }
            catch (Exception e) when (e is JsonSerializationException or InvalidDataException)
            {
                errors.Add(new Place(file, (e as JsonSerializationException)?.LineNumber ?? 1), e.Message);
            }
        }
    }

    /// <summary>A new copy at each call: races change it.</summary>
    public FullCarDesc this[CarBalance car] => Read(_files[car.AssetName]);

    /// <summary>All cars in one text, as races read them.</summary>
    public string ToJson() => JObject.FromObject(_files).ToString(Formatting.None);

    /// <summary>What upgrades and tuning may do must suit the car.</summary>
    public void Check(GameBalance balance, Func<IBalance, Place> placeOf, ContentErrors errors)
    {
        foreach (var car in balance.Cars)
        {
            if (!_files.ContainsKey(car.AssetName))
            {
                errors.Add(placeOf(car), car.Name, $"there is no description of {car.AssetName}");
                continue;
            }

            var gearBox = this[car].CarDesc.gearBox;
            var shift = gearBox.gearShiftingDelay + car.Upgrades.Where(step => step.Base.Type == UpgradeType.DriveTrain).Sum(step => step.Value);
            Require(shift > ShortestShift - 0.0005f, $"shifts in {shift:0.000} s with all upgrades; below {ShortestShift} s bots skip gears");

            var tuning = balance.TuningBalances.OfType<CarGearboxTuningBalance>().First(tuning => tuning.CarClassRestriction == car.CarClass);
            Require(gearBox.finalDrive >= tuning.FinalDriveMin && gearBox.finalDrive <= tuning.FinalDriveMax, $"its final drive {gearBox.finalDrive} is outside {tuning.Name}");
            Require(gearBox.gears.All(gear => gear >= tuning.GearMin && gear <= tuning.GearMax), $"has gears outside {tuning.GearMin} to {tuning.GearMax}");

            void Require(bool holds, string message)
            {
                if (!holds) errors.Add(placeOf(car), car.Name, message);
            }
        }
    }

    private static FullCarDesc Read(JObject description) => description.ToObject<FullCarDesc>(Strict)!;
}
