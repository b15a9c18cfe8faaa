/*
 * Checks car classes, cars, their upgrades, wear and maintenance. CheckCars first compares cars
 * within a class and the parameters per class and rarity, while CheckCar looks at a single car
 * against all the others. Both get upgrades through Ladder, which puts the steps of one type in
 * order across tiers, so counts and positions mean the same in both.
 */
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

public sealed partial class ContentRules
{
    /// <summary>
    /// A car that loses at most 3 per race needs a Durability of at least 30.
    /// </summary>
    private const int RacesOfANewCar = 10;

    private void CheckCars()
    {
        RequireGapless(_database.GetAll<CarClassBalance>(), carClass => carClass.Order);
        foreach (var car in Balance.Cars) CheckCar(car);
        // Hidden cars stay in the group, so their upgrade counts must match those of the visible
        // ones.
        foreach (var group in Balance.Cars.GroupBy(car => car.CarClass))
        {
            Require(group.Any(car => !car.Hide), group.Key, "has no visible car");

            // A bot installs as many upgrades as its player; with fewer steps, the race would end with an error.
            foreach (var kind in Enum.GetValues<UpgradeType>())
                Require(group.Select(car => Ladder(car, kind).Length).Distinct().Count() == 1, group.Key, $"its cars have different numbers of {kind} upgrades");
        }

        foreach (var pair in _database.GetAll<CarClassRarityParamsBalance>())
        {
            // A random loss would use the player's random generator when client and server may be out of step.
            Require(pair.DurabilityDecreaseBaseMin == pair.DurabilityDecreaseBaseMax, pair, "DurabilityDecreaseBaseMin and DurabilityDecreaseBaseMax must be equal");
            // A missing array fails too, because a null length is not equal to 2.
            Require(pair.MaintenanceBaseCost?.Length == 2 && pair.MaintenanceBaseTime?.Length == 2, pair, "needs a cost and a time for paid and for free maintenance");
            // Two missing arrays pass, since null equals null, but one without the other fails.
            Require(pair.MileageRange?.Length == pair.MileageDurabilityMultiplier?.Length, pair, "MileageRange and MileageDurabilityMultiplier must have the same length");
            // Equal neighbours pass, because the array is only compared with its sorted copy.
            Require(pair.MileageRange is null || pair.MileageRange.SequenceEqual(pair.MileageRange.Order()), pair, "MileageRange must be in ascending order");
        }

        Require(Balance.CarMaintenance.Any(way => way is { Type: MaintenanceType.Paid, CostItem: not null }), "there must be a paid maintenance");
        // A car without durability may not race, and its owner may have no money left.
        Require(Balance.CarMaintenance.Any(way => way is { Type: MaintenanceType.Free, CostItem: null, CarClassRestrictions.Count: 0 }),
            "there must be a free maintenance for all classes");
    }

    /// <summary>
    /// Called once per car, so every pair is compared in both directions. A shared Id is reported
    /// on both cars, a name prefix only on the longer name: Falcon2 is reported for beginning with
    /// Falcon.
    /// </summary>
    private void CheckCar(CarBalance car)
    {
        foreach (var other in Balance.Cars)
        {
            if (other == car) continue;
            Require(!car.Name.StartsWith(other.Name, StringComparison.Ordinal), car, $"its name begins with {other.Name}, a car that would get its upgrades");
            Require(car.Id != other.Id && car.AssetName != other.AssetName, car, $"shares its Id or AssetName with {other.Name}");
        }

        Require(car.ClassRarityParams is not null, car, $"there is no CarClassRarityParamsBalance for {car.CarClass.Name} and {car.Rarity.Name}");
        // Tested again so that a car without parameters gets only the error above, and not an
        // exception.
        if (car.ClassRarityParams is { } pair)
            Require(car.Durability >= RacesOfANewCar * pair.DurabilityDecreaseBaseMax, car, $"its Durability lasts for fewer than {RacesOfANewCar} races");
        Require(Balance.CarDealerCars.Count(offer => offer.Car == car) == (car.Hide ? 0 : 1), car, "every visible car needs exactly one CarDealerCarBalance, and a hidden one none");

        foreach (var kind in Enum.GetValues<UpgradeType>())
        {
            var steps = Ladder(car, kind);
            Require(steps.Length > 0, car, $"has no {kind} upgrades");
            // Screens count the steps of a type, workshops compare the Index. Both agree only if the Index continues across tiers.
            for (var i = 0; i < steps.Length; i++)
            {
                // If the first tier holds steps 1 to 3, the second must begin at 4. A second tier
                // that restarts at 1 also sorts behind the first and is reported at its first
                // step.
                Require(steps[i].Order == i + 1, steps[i], $"has the Index {steps[i].Order}, but the next one must be {i + 1}, also across tiers");
                // Weight and DriveTrain improve by going down, the other types by going up. A
                // Value of 0 fails for both.
                Require(kind is UpgradeType.Weight or UpgradeType.DriveTrain ? steps[i].Value < 0 : steps[i].Value > 0, steps[i],
                    $"its Value {steps[i].Value} makes the car slower");
            }
        }

        Require(HasTuning<CarGearboxTuningBalance>(car) && HasTuning<CarNitroTuningBalance>(car) && HasTuning<CarPowerTractionTuningBalance>(car),
            car, "lacks a tuning record for its gearbox, nitro or power and traction");
    }

    /// <summary>
    /// Tier comes before Order, so the position in the array is the place in the whole sequence.
    /// The result is empty if the car has no step of this type.
    /// </summary>
    private static CarUpgradeBalance[] Ladder(CarBalance car, UpgradeType kind) =>
        [.. car.Upgrades.Where(step => step.Base.Type == kind).OrderBy(step => step.Tier.Order).ThenBy(step => step.Order)];

    /// <summary>
    /// Looks in the car's own tunings and in the common ones. A tuning counts only if it is
    /// restricted to the car's class, even when it comes from the car itself.
    /// </summary>
    private bool HasTuning<T>(CarBalance car) where T : CarTuningBalance =>
        car.Tunings.Concat(Balance.TuningBalances).OfType<T>().Any(tuning => tuning.CarClassRestriction == car.CarClass);
}
