using Balance;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.TimersSkip;

namespace QVX.Content;

/// <summary>
/// Checks across records, without which the game would not work. Each file of this class covers one subject. The checks run on the
/// written records, and again on the package made from them.
/// </summary>
public sealed partial class ContentRules
{
    private readonly BalanceDatabase _database;
    private readonly Func<IBalance, Place> _placeOf;
    private readonly ContentErrors _errors;

    private ContentRules(BalanceDatabase database, Func<IBalance, Place> placeOf, ContentErrors errors) =>
        (_database, _placeOf, _errors) = (database, placeOf, errors);

    private GameBalance Balance => _database.Get<GameBalance>();

    public static void Check(BalanceDatabase database, Func<IBalance, Place> placeOf, ContentErrors errors)
    {
        var rules = new ContentRules(database, placeOf, errors);
        rules.CheckRecords();
        rules.CheckTables();
        if (!errors.IsEmpty) return; // the other checks assume that nothing is missing

        rules.CheckAmounts();
        rules.CheckItems();
        rules.CheckCars();
        rules.CheckLooks();
        rules.CheckCampaign();
        rules.CheckRaces();
        rules.CheckDivisions();
        rules.CheckShop();
        rules.CheckPrices();
    }

    private void CheckTables()
    {
        RequireOne<ItemMappingBalance>();
        RequireOne<PlayerInitialBalance>();
        RequireOne<PersonalWorkshopBalance>();
        RequireOne<TimersSkipBalance>();

        void RequireOne<T>() where T : IBalance => Require(_database.GetAll<T>().Length == 1, $"there must be one {typeof(T).Name}");
    }

    private void Error(IBalance record, string message) => _errors.Add(_placeOf(record), record.Name, message);

    /// <summary>For rules about a table as a whole.</summary>
    private void Require(bool holds, string message)
    {
        if (!holds) Error(Balance, message);
    }

    private void Require(bool holds, IBalance record, string message)
    {
        if (!holds) Error(record, message);
    }

    /// <summary>Requires consecutive numbers from 1.</summary>
    private void RequireGapless<T>(IEnumerable<T> records, Func<T, int> order) where T : IBalance
    {
        var expected = 0;
        foreach (var record in records.OrderBy(order))
            Require(order(record) == ++expected, record, $"has the Order {order(record)}, but the next one must be {expected}");
    }

    /// <summary>Requires that names sort in the given order: tables are sorted by name, and screens list them like that.</summary>
    private void RequireSortedNames<T>(IEnumerable<T> records, string order) where T : IBalance
    {
        IBalance? previous = null;
        foreach (var record in records)
        {
            Require(previous is null || previous.CompareTo(record) < 0, record, $"comes after {previous?.Name} in the order of {order}, so its name must also be later in the alphabet");
            previous = record;
        }
    }
}
