/*
 * Rejects amounts with the wrong sign and content that would leave a player stuck. CheckAmounts
 * reads the writable properties of the records by reflection and passes each value to IsBelowZero,
 * which decides by runtime type and, for plain numbers, by property name. Checks on the starting
 * money, timer skipping and maintenance ways follow.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;

namespace QVX.Content;

public sealed partial class ContentRules
{
    /// <summary>
    /// Found anywhere in a property name, so DurabilityDecreaseBaseMin counts too. A plain number
    /// under another name may be negative, as the int.MinValue in a band's MinPoints must be.
    /// </summary>
    [GeneratedRegex("Cost|Price|Durability")]
    private static partial Regex CountsUp { get; }

    /// <summary>
    /// Checks for negative prices, durations and rewards, which would give instead of take, and for dead ends where a player could not
    /// go on.
    /// </summary>
    private void CheckAmounts()
    {
        // Division currencies are exempt from the sign check, because losing a race may take
        // points away.
        var points = _database.GetAll<CarClassBalance>().Select(carClass => (Item)carClass.DivisionCurrency).ToHashSet();
        foreach (var record in _database)
            foreach (var member in record.GetType().GetProperties().Where(member => member.CanWrite && member.GetIndexParameters().Length == 0))
                Require(!IsBelowZero(member, member.GetValue(record), points), record, $"{member.Name} is below 0");

        // One affordable car is enough, and the exact price counts: 500 in hand buys a car for
        // 500.
        var start = Balance.PlayerInitial.InitialItems;
        Require(Balance.CarDealerCars.Any(offer => start.GetAmount(offer.Cost.Item!) >= offer.Cost.Amount), Balance.PlayerInitial,
            "its InitialItems are not enough to buy a car");

        var skip = Balance.TimersSkipBalance!;
        Require(skip.APriceParam > 0, skip, "needs an APriceParam above 0, or players could skip timers for free");

        foreach (var ways in Balance.CarMaintenance.GroupBy(way => way.Type).Where(ways => ways.Count() > 1))
            Error(ways.Last(), $"{ways.First().Name} already has the Type {ways.Key}");
        foreach (var way in Balance.CarMaintenance)
            Require(way is { Type: not MaintenanceType.None, RestoreToPercentage: > 0 and <= 1 }, way, "would always be refused: it needs a Type, and a RestoreToPercentage above 0 and up to 1");
    }

    /// <param name="points">Points that a lost race may take.</param>
    private static bool IsBelowZero(MemberInfo member, object? value, HashSet<Item> points) => value switch
    {
        TimeSpan time => time < TimeSpan.Zero,
        ItemAmount amount => amount.Amount < 0 && !points.Contains(amount.Item!),
        int or long or float or double or decimal => CountsUp.IsMatch(member.Name) && Convert.ToDouble(value) < 0,
        IBalance or string => false,
        IEnumerable all => all.Cast<object?>().Any(one => IsBelowZero(member, one, points)),
        _ => false,
    };
}
