/*
 * Builds the game configuration that the state tests run against, small enough to work out
 * expected results by hand. The constructor registers Game in Database, and TestGame passes that
 * database to its base class. Items, car classes, tickets and the season are static and shared by
 * all instances, whereas cars, prices, race modes and campaign are built anew, so a test may alter
 * a car's settings for itself. Small factory methods derive names, prices and durations from a few
 * arguments.
 */
using Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Clubs;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Pvp;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Impl.Stakes;
using QVX.SerializationData.Balance.Impl.TimersSkip;
using QVX.SerializationData.Items;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Tests.State;

/// <summary>A configuration with one or two records of each kind and round numbers.</summary>
public sealed class TestBalance
{
    /// <summary>
    /// Static fields are initialised in the order of the text, so these items must stay above the
    /// classes and tickets that refer to them; further down they would still be null there. Other
    /// tests import them by using static.
    /// </summary>
    public static readonly CurrencyItem Soft = new("soft"), Hard = new("hard"), Activity = new("activity"), Ticket = new("ticket"),
        PointsD = new("points_D"), PointsC = new("points_C");

    /// <summary>
    /// The class decides which points a division race pays: the boxer is in class D and the swift
    /// in class C.
    /// </summary>
    private static readonly CarClassBalance ClassD = new() { Name = "D", Order = 1, DivisionCurrency = PointsD },
        ClassC = new() { Name = "C", Order = 2, DivisionCurrency = PointsC };

    private static readonly TicketConfigBalance Tickets =
        new() { Name = "tickets", TicketItem = Ticket, MaxTickets = 5, TicketRestoreDuration = TimeSpan.FromHours(1) };

    /// <summary>
    /// Property initialisers run before this body, so Game is already filled when it gets its name
    /// and is added.
    /// </summary>
    public TestBalance()
    {
        Game.Name = nameof(GameBalance);
        Database.Add(Game);
    }

    public BalanceDatabase Database { get; } = new();

    /// <summary>
    /// Amounts differ between rewards so that a total tells which one was paid: from 100 soft,
    /// practice leads to 106 and a won duel to 107. The duel's BaseReward of 1000 is a decoy, as
    /// PvP rewards come from the car. RestoreToPercentage is a fraction, so 1 is a full repair and
    /// 0.5 half of one. The bands meet at 99 and 100 and are open at both ends, so every whole
    /// number of points lies in one of them.
    /// </summary>
    public GameBalance Game { get; } = new()
    {
        Items = [Soft, Hard, Activity, Ticket, PointsD, PointsC],
        ItemMappings = [new() { SoftCurrencyItem = Soft, HardCurrencyItem = Hard, DailyActivityCurrencyItem = Activity }],
        PlayerInitials = [new() { InitialItems = [Of(Soft, 100), Of(Hard, 10), Of(Ticket, 3)] }],
        TicketConfigs = [Tickets],
        Cars = [Car("boxer", ClassD), Car("swift", ClassC)],
        Rims = [new() { Name = "rim_star", Template = "star_5" }],
        CarMaintenance =
        [
            new() { Name = "paid", Type = MaintenanceType.Paid, RestoreToPercentage = 1, CostItem = Soft },
            new() { Name = "free", Type = MaintenanceType.Free, RestoreToPercentage = 0.5, SimultaneousRestriction = 1 },
        ],
        CustomizePrices =
        [
            Price(CustomizationPart.Colors, "S", 0), Price(CustomizationPart.Colors, "A", 10), Price(CustomizationPart.CustomColors, "", 30),
            Price(CustomizationPart.Spoiler, "B", 20), Price(CustomizationPart.Spoiler, "D", 20),
            Price(CustomizationPart.Rims, "rim_star", 15), Price(CustomizationPart.Smoke, "", 5),
            Price(CustomizationPart.Smoke, "Stock", 0),
        ],
        TuningBalances =
        [
            new CarGearboxTuningBalance { Name = "gears", FinalDriveMin = 3.2f, FinalDriveMax = 5.1f }, new CarNitroTuningBalance { Name = "nitro" },
            new CarPowerTractionTuningBalance { Name = "power" },
        ],
        TimersSkipBalance = new() { Name = "skips", APriceParam = 2, BPriceParam = 5, SkipItem = Hard },
        RaceModes =
        [
            new() { Name = "campaign", Mode = RaceMode.Campaign },
            new() { Name = "practice", Mode = RaceMode.Trial, BaseReward = Give("practice_win", Of(Soft, 6)) },
            new() { Name = "duel", Mode = RaceMode.PvP, TicketConfig = Tickets, TicketCost = 1, BaseReward = Give("never", Of(Soft, 1000)) },
            new() { Name = "stakes", Mode = RaceMode.PvPAnte },
            new() { Name = "division", Mode = RaceMode.Divisions, TicketConfig = Tickets, TicketCost = 1 },
        ],
        CampaignRaces = Campaign(),
        Missions =
        [
            new() { Name = "win_3", MissionType = MissionType.Daily, TargetAmount = 3, Reward = [Of(Soft, 50)], ProgressReward = Of(Activity, 20) },
        ],
        DailyMissionsRewards = [new() { Name = "step_20", CurrencyRequired = 20, Reward = [Of(Hard, 1)] }],
        Divisions = [Season],
        Subdivisions =
        [
            Band("rookie", int.MinValue, 99), Band("pro", 100, int.MaxValue),
        ],
        Stakes = new() { Name = "bets", EntryStake = Of(Soft, 30), EloRatingCoefficientK = 60 },
        DailyDeals = new() { Name = "deals", RefreshInterval = TimeSpan.FromDays(1), RefreshCostMin = Of(Hard, 1), RefreshCostMax = Of(Hard, 5) },
        AllClubSettings = [new() { Name = "clubs", CreationCost = [Of(Soft, 60)] }],
    };

    /// <summary>
    /// Shared by all instances, so tests should leave it unchanged. It lasts 730 days; the test for
    /// a race after the season moves the clock 700 days ahead to get past its end.
    /// </summary>
    private static DivisionSeasonBalance Season { get; } = new()
    {
        Name = "season", StartDate = new DateTime(2029, 1, 1), EndDate = new DateTime(2031, 1, 1), ActiveCarClasses = [ClassD],
    };

    public static ItemAmount Of(Item item, decimal amount) => new(item, amount);

    /// <summary>
    /// Copies the items into a list of its own and leaves nested rewards unset; tests add those
    /// where they need them.
    /// </summary>
    public static GrantRewardBalance Give(string name, params ItemAmount[] items) => new() { Name = name, ItemsToGrant = [.. items] };

    /// <summary>
    /// With a Durability of 100, one unit is 0.01 of the percentage. Equal minimum and maximum wear
    /// make each race cost 10 units without chance, less 2 for a perfect start and up to 3 for
    /// perfect shifts. The TicketCost of 2 differs from the 1 of the race modes, which shows where
    /// a duel's price comes from. The boxer alone has preinstalled looks, so the swift covers the
    /// case of null.
    /// </summary>
    private static CarBalance Car(string name, CarClassBalance carClass) => new()
    {
        Name = name,
        Id = name,
        CarClass = carClass,
        Durability = 100,
        Customize = new() { Spoiler = [CustomizationVariant.A, CustomizationVariant.B] },
        PreinstalledCustomize = name == "boxer" ? new() { StockMaterial = CustomizationVariant.S, SmokeColor = "#FFFFFFFF" } : null,
        Upgrades =
        [
            Step(name, UpgradeType.Engine, 1, 1, 10), Step(name, UpgradeType.Engine, 2, 1, 20), Step(name, UpgradeType.Engine, 1, 2, 40),
            Step(name, UpgradeType.Q2Z, 1, 1, 50),
        ],
        ClassRarityParams = new()
        {
            DurabilityDecreaseBaseMin = 10,
            DurabilityDecreaseBaseMax = 10,
            DurabilityPreserveGreenZone = 2,
            DurabilityPreservePerfectShift = 3,
            MaintenanceBaseCost = [2, 0],
            MaintenanceBaseTime = [TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(6)],
            DefaultCustomizeByTier = TimeSpan.FromMinutes(1),
            PvpConfig = new()
            {
                TicketCost = 2,
                WinReward = Give("duel_win", Of(Soft, 7)),
                LoseReward = Give("duel_lose", Of(Soft, 2)),
                ClubWinReward = Give("club_win", Of(Hard, 2)),
                NftCarWinReward = Give("token_win", Of(Hard, 3)),
            },
        },
    };

    /// <summary>
    /// One cost sets three values: 20 gives a Value of 2, 20 minutes and 20 soft. The name joins
    /// all the keys, as in boxer_Engine_2_1, which keeps the steps of a car apart.
    /// </summary>
    private static CarUpgradeBalance Step(string car, UpgradeType type, int tier, int order, int cost) => new()
    {
        Name = $"{car}_{type}_{tier}_{order}",
        Base = new() { Type = type },
        Tier = new() { Order = tier },
        Order = order,
        Value = cost / 10f,
        InstallDuration = TimeSpan.FromMinutes(cost),
        InstallCost = [Of(Soft, cost)],
    };

    /// <summary>
    /// The cost is also the time in minutes, so 10 soft take 10 minutes and a cost of 0 is free and
    /// immediate. Prices exist for class D alone.
    /// </summary>
    private static CarCustomizePriceBalance Price(CustomizationPart part, string variant, int cost) => new()
    {
        Name = $"{part}_{variant}", CarClass = ClassD, CustomizationPart = part, CustomizationVariantName = variant, Price = Of(Soft, cost),
        InstallTime = TimeSpan.FromMinutes(cost),
    };

    /// <summary>
    /// Both limits belong to the band: 99 points are still rookie. A win adds 10 and a loss takes
    /// 8, so a loss does not simply undo a win. Passing the upper limit pays 4 hard.
    /// </summary>
    private static SubdivisionBalance Band(string name, int from, int to) => new()
    {
        Name = name, Division = Season, MinPoints = from, MaxPoints = to,
        RaceRewardWin = [Give("win", Of(PointsD, 10))],
        RaceRewardLose = [Give("lose", Of(PointsD, -8))],
        SubdivisionCompleteReward = [Give("complete", Of(Hard, 4))],
    };

    /// <summary>Class D: two races, then one in a second chapter. Class C: one race.</summary>
    private static CampaignRaceBalance[] Campaign()
    {
        var d = new CampaignClassBalance { Name = "d", AllowedCarClass = ClassD, CompletionReward = Give("class", Of(Hard, 9)) };
        var c = new CampaignClassBalance { Name = "c", AllowedCarClass = ClassC };
        var first = new CampaignChapterBalance { Name = "d1", Order = 1, CampaignClass = d, CompletionReward = Give("chapter", Of(Hard, 3)) };
        var second = new CampaignChapterBalance { Name = "d2", Order = 2, CampaignClass = d };
        var last = new CampaignChapterBalance { Name = "c1", Order = 1, CampaignClass = c };
        // The order starts at 1 again in each chapter, and names follow from it: d1_1, d1_2, d2_1
        // and c1_1. Races of a chapter share one chapter object, and d1 and d2 share their class.
        return [Race(first, 1, "practice"), Race(first, 2), Race(second, 1, "duels"), Race(last, 1)];

        // A first win and a repeated one pay 20 and 5 soft, so a total shows which of the two
        // applied.
        static CampaignRaceBalance Race(CampaignChapterBalance chapter, int order, string? unlock = null) => new()
        {
            Name = $"{chapter.Name}_{order}", CampaignChapter = chapter, Order = order, GrantedUnlock = unlock,
            FirstTimeReward = Give("first", Of(Soft, 20)), RecurringReward = Give("again", Of(Soft, 5)),
        };
    }
}
