using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Q2X.RaceServer.Common;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>The physics descriptions of the cars: one file for each, named after its model.</summary>
public sealed class CarDescriptions
{
    // Shifts shorter than this make bots skip gears.
    private const float ShortestShift = 0.13f;

    private static readonly JsonSerializer Strict = JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error });

    private readonly SortedDictionary<string, JObject> _files = new(StringComparer.Ordinal);

    private readonly string _folder;

    public CarDescriptions(string folder, ContentErrors errors)
    {
        _folder = folder;
        foreach (var file in Directory.GetFiles(folder, "*.json"))
        {
            try
            {
                using var reader = new JsonTextReader(File.OpenText(file));
                var description = JObject.Load(reader);
                Read(description).Validate();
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

    /// <summary>Returns a new copy at each call, because races modify it.</summary>
    public FullCarDesc this[CarBalance car] => Read(_files[car.AssetName]);

    /// <summary>Returns all cars in one JSON text, as races load them.</summary>
    public string ToJson() => JObject.FromObject(_files).ToString(Formatting.None);

    /// <summary>Checks that every car can drive, and that its upgrades and tuning ranges fit it.</summary>
    public void Check(GameBalance balance, Func<IBalance, Place> placeOf, ContentErrors errors)
    {
        var faults = _files.AsParallel().AsOrdered().Select(file => (Name: file.Key, Fault: Shakedown.Drive(Read(file.Value))));
        foreach (var (name, fault) in faults.Where(file => file.Fault is not null).ToArray())
        {
            var (line, oddity) = FindOutlier(_files[name]);
            errors.Add(new Place(Path.Combine(_folder, name + ".json"), line), name, fault + oddity);
        }

        foreach (var car in balance.Cars)
        {
            if (!_files.ContainsKey(car.AssetName))
            {
                errors.Add(placeOf(car), car.Name, $"there is no file {car.AssetName}.json with the physics of its car");
                continue;
            }

            var gearBox = this[car].CarDesc.gearBox;
            var shift = gearBox.gearShiftingDelay + car.Upgrades.Where(step => step.Base.Type == UpgradeType.DriveTrain).Sum(step => step.Value);
            Require(shift > ShortestShift - 0.0005f, $"shifts in {shift:0.000} s with all upgrades; below {ShortestShift} s bots skip gears");

            var tuning = balance.TuningBalances.OfType<CarGearboxTuningBalance>().First(tuning => tuning.CarClassRestriction == car.CarClass);
            Require(gearBox.finalDrive >= tuning.FinalDriveMin && gearBox.finalDrive <= tuning.FinalDriveMax, $"its final drive {gearBox.finalDrive} is outside {tuning.Name}");
            Require(gearBox.gears.All(gear => gear >= tuning.GearMin && gear <= tuning.GearMax), $"has gears outside {tuning.GearMin} to {tuning.GearMax}");

            foreach (var rival in balance.CampaignRaces.Select(race => race.Opponent).Where(rival => rival.Car == car).Distinct())
                Require(rival.GearsTuning is null or [] || rival.GearsTuning.Count == gearBox.gears.Length, $"has {gearBox.gears.Length} gears, but {rival.Name} tunes {rival.GearsTuning?.Count}");

            void Require(bool holds, string message)
            {
                if (!holds) errors.Add(placeOf(car), car.Name, message);
            }
        }
    }

    /// <summary>Finds the number that lies furthest outside the range of all other cars. Returns its line and a message about it.</summary>
    private (int Line, string Text) FindOutlier(JObject description)
    {
        var others = _files.Values.Where(file => file != description).ToArray();
        var odd = from number in Numbers(description)
                  let usual = others.Select(file => file.SelectToken(number.Path)).OfType<JValue>().Select(value => (double)value).ToArray()
                  where usual.Length > 0
                  let value = (double)number
                  let range = (Min: usual.Min(), Max: usual.Max())
                  let beyond = Math.Max(range.Min - value, value - range.Max) / (range.Max - range.Min + Math.Abs(range.Max) / 10 + 1e-6)
                  where beyond > 0
                  orderby beyond descending
                  select (((IJsonLineInfo)number).LineNumber,
                      FormattableString.Invariant($"; unusual value: {number.Path} is {value}, other cars have {range.Min} to {range.Max}"));
        return odd.FirstOrDefault((1, ""));
    }

    private static IEnumerable<JValue> Numbers(JObject description) =>
        description.Descendants().OfType<JValue>().Where(value => value.Type is JTokenType.Integer or JTokenType.Float);

    private static FullCarDesc Read(JObject description) => description.ToObject<FullCarDesc>(Strict)!;
}
