/*
 * Checks how spreadsheet cells, given as key and text, become typed balance records. The first
 * tests call the parsers directly; most others import records through Sheet into _database, where
 * later imports find the records they refer to. Reading a cell removes it from Fields, so what
 * remains there shows which cells went unread. Cars need a second step, PostImport, once the other
 * records are in place.
 */
using Balance;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using QVX.SerializationData.Balance.Impl.Clubs;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Tests.Balance;

public class ReaderTests
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so records don't carry over from one to
    /// another.
    /// </summary>
    private readonly BalanceDatabase _database = [];

    /// <summary>
    /// A bare number is milliseconds, 90 giving 0.09 seconds. Parts add up, 1d2h being 24 + 2
    /// hours, and a year has 365 days.
    /// </summary>
    [Theory]
    [InlineData("90", 0.09)]
    [InlineData("1d2h", 26 * 3600)]
    [InlineData("1h 30m", 5400)]
    [InlineData("1y", 365 * 86400)]
    [InlineData("", 0)]
    public void DurationsAreTheSumOfTheirParts(string text, double seconds) =>
        Assert.Equal(TimeSpan.FromSeconds(seconds), BalanceExtensions.ParseTimeSpan(text));

    /// <summary>
    /// Weeks are not a known unit. The comparison is exact, down to the space at the end of the
    /// second message; null means that just the exception type is checked.
    /// </summary>
    [Theory]
    [InlineData("5x", "Invalid time format: 5x")]
    [InlineData("2w3d", "Invalid time format: 2w3d ")]
    [InlineData("s", null)]
    public void AnInvalidDurationIsAnError(string text, string? message)
    {
        var error = Assert.Throws<FormatException>(() => BalanceExtensions.ParseTimeSpan(text));
        if (message is not null) Assert.Equal(message, error.Message);
    }

    /// <summary>
    /// ParseFloat reads a lone comma as the decimal point and ParseDecimal drops it: 1,5 gives 1.5
    /// and 15. With a point present, both take the comma as a separator.
    /// </summary>
    [Theory]
    [InlineData("1,5", 1.5, 15)]
    [InlineData("1,000", 1, 1000)]
    [InlineData("1,000.5", 1000.5, 1000.5)]
    [InlineData("", 0, 0)]
    public void ACommaIsADecimalPointInFractionsAndASeparatorInAmounts(string text, float asFloat, double asDecimal)
    {
        Assert.Equal(asFloat, BalanceExtensions.ParseFloat(text));
        Assert.Equal((decimal)asDecimal, BalanceExtensions.ParseDecimal(text));
    }

    [Fact]
    public void AReaderRemovesTheCellsThatItReads()
    {
        var record = new CurrencyItem();
        record.Import(Sheet.Row("Name = soft", "Dividable = TRUE", "Colour = red", "a_1 =", "a_3 = x", "Tint = FF8000"), _database);

        Assert.True(record.Dividable);
        // Numbering must be unbroken: a_1 is read though empty, a_2 is absent, and so a_3 stays in
        // Fields. The second read finds no a_1 and returns null.
        Assert.Equal([""], record.ImportStringArray("a"));
        Assert.Null(record.ImportStringArray("a"));
        Assert.Equal("#FF8000", record.ImportColor("Tint").GetAsSpecialString());
        Assert.Equal(["Colour", "a_3"], record.Fields.Keys);
    }

    [Fact]
    public void AmountsOfOneItemAreSummedUpToTheFirstEmptyOne()
    {
        _database.Import<CurrencyItem>("soft");
        _database.Import<CurrencyItem>("hard");

        // The two soft entries merge into 100 + 50, hard without an amount counts 0, and the empty
        // fourth item ends the list, leaving the fifth unread.
        var initial = _database.Import<PlayerInitialBalance>("start",
            "InitialItems_1_Item = soft", "InitialItems_1_Amount = 100", "InitialItems_2_Item = hard",
            "InitialItems_3_Item = soft", "InitialItems_3_Amount = 50", "InitialItems_4_Item =", "InitialItems_5_Item = hard");

        Assert.Equal("Count:2,Items:soft_x150,hard_x0", initial.InitialItems.ToString());
        Assert.Equal(["InitialItems_5_Item"], initial.Fields.Keys);
    }

    [Fact]
    public void ReferencesFindTheirRecordOrNameTheMissingOne()
    {
        _database.Import<CurrencyItem>("soft");

        Assert.Contains("hard", Assert.Throws<KeyNotFoundException>(() => _database.Import<TicketConfigBalance>("duel", "TicketItem = hard")).Message);
        // The record soft exists but is no car, so this is a failed cast rather than a missing
        // record. An empty cell, as below, means no reference.
        Assert.Throws<InvalidCastException>(() => _database.Import<CarDealerCarBalance>("offer", "Car = soft"));
        Assert.Null(_database.Import<TicketConfigBalance>("duel", "TicketItem =").TicketItem);
    }

    /// <summary>Imports that do more than read the plain value of each cell.</summary>
    [Fact]
    public void SomeRecordsHaveTheirOwnWayOfReading()
    {
        // A missing MinPoints leaves the band open at the bottom.
        var open = _database.Import<SubdivisionBalance>("band", "MaxPoints = 99");
        Assert.Equal((int.MinValue, 99), (open.MinPoints, open.MaxPoints));

        Assert.True(_database.Import<BotDifficultyBalance>("any").IsDefault);
        // Bot settings demand the exact case of the mode, while RaceModeBalance accepts pvp.
        Assert.Equal(RaceMode.PvP, _database.Import<BotDifficultyBalance>("duels", "RaceMode = PvP").RaceMode);
        Assert.Throws<ArgumentException>(() => _database.Import<BotDifficultyBalance>("duels", "RaceMode = pvp"));
        Assert.Equal(RaceMode.PvP, _database.Import<RaceModeBalance>("duel", "Mode = pvp").Mode);

        // Semicolons separate the values and the comma counts as a thousands separator, so 1,5 is
        // read as 15.
        Assert.Equal([15, 2], _database.Import<OpponentSettingsBalance>("opponent", "GearsTuning = 1,5;2").GearsTuning!);
        Assert.Throws<FormatException>(() => _database.Import<OpponentSettingsBalance>("opponent", "GearsTuning = 1.5;"));
        Assert.Throws<FormatException>(() => _database.Import<ClubNftWorkshopBalance>("slot"));

        // Dates can be day numbers as in spreadsheets, where the fraction .5 means noon.
        var season = _database.Import<DivisionSeasonBalance>("season", "StartDate = 45292.5", "ActiveCarClasses_1 =");
        Assert.Equal(new DateTime(2024, 1, 1, 12, 0, 0), season.StartDate);
        Assert.Throws<KeyNotFoundException>(() => _database.Import<DivisionSeasonBalance>("season"));
        // EndDate is parsed before the missing cells are noticed, so this error comes first, and
        // it names the type, record and column.
        Assert.StartsWith("DivisionSeasonBalance:season:EndDate: Cannot parse time (soon)",
            Assert.Throws<FormatException>(() => _database.Import<DivisionSeasonBalance>("season", "EndDate = soon")).Message);
    }

    [Fact]
    public void ACarIncludesItsUpgradesAndItsClassParameters()
    {
        _database.Import<CurrencyItem>("points");
        _database.Import<CarClassBalance>("D", "Order = 1", "DivisionCurrency = points");
        _database.Import<CarRarityBalance>("rarity_1", "Order = 1");
        // The upgrades come in mixed order, and one belongs to another car.
        foreach (var name in new[] { "wren.2", "heron.1", "wren.10", "wren.1" }) _database.Import<CarUpgradeBalance>(name);
        // D_2 shares the class but has no rarity, so a match on the class alone would find it
        // first.
        _database.Import<CarClassRarityParamsBalance>("D_2", "CarClass = D");
        var parameters = _database.Import<CarClassRarityParamsBalance>("D_1", "CarClass = D", "CarRarity = rarity_1");
        var car = _database.Import<CarBalance>("wren", "CarClass = D", "Rarity = rarity_1");

        car.PostImport();

        // Upgrades are found by the car's name before the dot and sorted as text, which puts 10
        // before 2.
        Assert.Equal(["wren.1", "wren.10", "wren.2"], car.Upgrades.Select(upgrade => upgrade.Name));
        Assert.Same(parameters, car.ClassRarityParams);
    }

    /// <summary>
    /// A bound belongs to the range above it: 50 takes the first multiplier, 100 already the
    /// second, and 500 stays with that one.
    /// </summary>
    [Theory]
    [InlineData(50, 1.0)]
    [InlineData(100, 0.9)]
    [InlineData(500, 0.9)]
    public void MileageIsAssignedToARange(int mileage, float multiplier)
    {
        var parameters = new CarClassRarityParamsBalance { MileageRange = [100, 200], MileageDurabilityMultiplier = [1, 0.9f, 0.8f] };
        Assert.Equal(multiplier, parameters.GetMileageDurabilityMultiplier(mileage));
    }
}
