/*
 * Gathers the configuration tables into one object and answers lookups in them. It is filled in
 * one of two ways: after an import, PostImport takes the tables from the database of records; when
 * a package is read, Newtonsoft.Json sets the properties and then calls PostDeserialize, which
 * checks the required tables and links amounts to their items. The lookups scan the arrays from
 * the start, so where several records match, the first in the table's order wins. The JsonProperty
 * names are the keys in the package, so a change to one breaks the reading of existing packages.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl.BotSettings;
using QVX.SerializationData.Balance.Impl.Clubs;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Notifications;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Impl.Stakes;
using QVX.SerializationData.Balance.Impl.TimersSkip;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>
/// The complete configuration of the game: all tables, each sorted by record name. Records
/// refer to each other as objects and can be compared by reference.
/// </summary>
public sealed class GameBalance : BaseBalance, IBalancePostImport, IBalanceValidate
{
    public CarBalance[] Cars { get; set; } = [];
    public CarCustomizeRimBalance[] Rims { get; set; } = [];
    public InAppPurchaseBalance[] Purchases { get; set; } = [];
    public Offer[] Offers { get; set; } = [];
    [JsonProperty("_raceModes")] public RaceModeBalance[] RaceModes { get; set; } = [];
    [JsonProperty("_trackRotations")] public TrackRotationBalance[] TrackRotations { get; set; } = [];
    [JsonProperty("_leaderboardRewards")] public LeaderboardRewardsBalance[] LeaderboardRewards { get; set; } = [];
    [JsonProperty("_campaignRaces")] public CampaignRaceBalance[] CampaignRaces { get; set; } = [];
    [JsonProperty("_campaignClasses")] public CampaignClassBalance[] CampaignClasses { get; set; } = [];
    /// <summary>
    /// GetItem ignores case, so it also finds an item by its currency code, which is the name in
    /// capitals: "GOLD" finds an item named "gold".
    /// </summary>
    [JsonProperty("_items")] public Item[] Items { get; set; } = [];
    [JsonProperty("_itemMapping")] public ItemMappingBalance[] ItemMappings { get; set; } = [];
    [JsonProperty("_ticketConfigs")] public TicketConfigBalance[] TicketConfigs { get; set; } = [];
    [JsonProperty("_playerInitials")] public PlayerInitialBalance[] PlayerInitials { get; set; } = [];
    [JsonProperty("_carClassRarityParams")] public CarClassRarityParamsBalance[] CarClassRarityParams { get; set; } = [];
    [JsonProperty("_carMaintenance")] public CarMaintenanceBalance[] CarMaintenance { get; set; } = [];
    [JsonProperty("_carCustomizePrices")] public CarCustomizePriceBalance[] CustomizePrices { get; set; } = [];
    /// <summary>
    /// Holds only the limits that are marked as common; PostImport leaves the others out.
    /// </summary>
    [JsonProperty("_tunings")] public CarTuningBalance[] TuningBalances { get; set; } = [];
    [JsonProperty("_carDealerCars")] public CarDealerCarBalance[] CarDealerCars { get; set; } = [];
    [JsonProperty("_rewards")] public RewardBalance[] Rewards { get; set; } = [];
    [JsonProperty("_clubSettings")] public ClubSettingsBalance[] AllClubSettings { get; set; } = [];
    [JsonProperty("_clubNftWorkshopsSettings")] public ClubNftWorkshopBalance[] ClubNftWorkshopsSettings { get; set; } = [];
    [JsonProperty("_clubIcons")] public ClubIconsBalance[] ClubIcons { get; set; } = [];
    [JsonProperty("_stakes")] public StakesBalance? Stakes { get; set; }
    [JsonProperty("_personalWorkshop")] public PersonalWorkshopBalance PersonalWorkshop { get; set; } = null!;
    [JsonProperty("_dailyDeals")] public DailyDealsBalance? DailyDeals { get; set; }
    [JsonProperty("_missions")] public MissionBalance[] Missions { get; set; } = [];
    [JsonProperty("_dailyMissionsRewards")] public DailyMissionsRewardBalance[] DailyMissionsRewards { get; set; } = [];
    [JsonProperty("_rateUsSettings")] public RateUsSettingsBalance? RateUsSettings { get; set; }
    [JsonProperty("_timersSkipBalance")] public TimersSkipBalance TimersSkipBalance { get; set; } = null!;
    /// <summary>
    /// Sorted by name and not by points, so neighbours in the array need not be neighbours in
    /// points. GetNextSubdivision and GetPrevSubdivision search by score for that reason.
    /// </summary>
    [JsonProperty("_subdivisions")] public SubdivisionBalance[] Subdivisions { get; set; } = [];
    [JsonProperty("_divisions")] public DivisionSeasonBalance[] Divisions { get; set; } = [];
    [JsonProperty("_divisionRewards")] public DivisionCompletionReward[] DivisionRewards { get; set; } = [];
    [JsonProperty("_botDifficulties")] public BotDifficultyBalance[] BotDifficulties { get; set; } = [];
    /// <summary>
    /// The first season by name, whatever the date. GetActiveDivisionSeason finds the one that is
    /// running.
    /// </summary>
    [JsonProperty("_divisionSeasonBalance")] public DivisionSeasonBalance? DivisionSeasonBalance { get; set; }
    [JsonProperty("_notificationConfigs")] public NotificationConfig[] NotificationBalance { get; set; } = [];
    [JsonProperty("_featureSwitch")] public FeatureSwitchBalance? FeatureSwitch { get; set; }

    /// <summary>
    /// Null if the table is empty, although the type does not say so; the same holds for
    /// PlayerInitial.
    /// </summary>
    public ItemMappingBalance ItemMapping => ItemMappings.FirstOrDefault()!;
    public PlayerInitialBalance PlayerInitial => PlayerInitials.FirstOrDefault()!;
    public ClubSettingsBalance? ClubSettings => AllClubSettings.FirstOrDefault();

    public IReadOnlyList<BotDifficultyBalance> GetBotDifficulties() => BotDifficulties;

    /// <summary>
    /// Compares the asset name and not the record name, and minds case. Returns null if no car
    /// matches.
    /// </summary>
    public CarBalance? GetCar(string asset) => Array.Find(Cars, car => car.AssetName == asset);
    public InAppPurchaseBalance? GetPurchase(string name) => Array.Find(Purchases, purchase => purchase.Name == name);

    /// <summary>
    /// If several records have this type, returns the first by name.
    /// </summary>
    public CarMaintenanceBalance? GetMaintenanceForTypeOrDefault(MaintenanceType type) =>
        Array.Find(CarMaintenance, maintenance => maintenance.Type == type);

    /// <summary>Finds an item by name, ignoring case.</summary>
    public Item? GetItem(string name) => Array.Find(Items, item => item.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Finds an item by the publisher's currency code.</summary>
    public Item? GetItemByCode(string code) => GetItem(code);

    /// <summary>
    /// Compares the time of day as well: a moment equal to EndDate still belongs to the season, one
    /// tick later does not. Returns null between seasons.
    /// </summary>
    public DivisionSeasonBalance? GetActiveDivisionSeason(DateTime now) =>
        Array.Find(Divisions, season => season.StartDate <= now && now <= season.EndDate);

    /// <summary>
    /// With bands of 100 to 199 and 200 to 299, a score of 199 finds the first and 200 the second.
    /// The search for a neighbour calls this with MaxPoints + 1 or MinPoints - 1, so the bands of a
    /// season must join without gaps, or it finds null. Open ends are caught before that step,
    /// because adding 1 to int.MaxValue would overflow.
    /// </summary>
    public SubdivisionBalance? GetActiveSubdivision(int score, string seasonName) =>
        Array.Find(Subdivisions, band => band.MinPoints <= score && score <= band.MaxPoints && band.Division.Name == seasonName);

    /// <summary>Returns null for the highest subdivision.</summary>
    public SubdivisionBalance? GetNextSubdivision(SubdivisionBalance? subdivision) => subdivision is null or { MaxPoints: int.MaxValue }
        ? null
        : GetActiveSubdivision(subdivision.MaxPoints + 1, subdivision.Division.Name);

    /// <summary>Returns null for the lowest subdivision.</summary>
    public SubdivisionBalance? GetPrevSubdivision(SubdivisionBalance? subdivision) => subdivision is null or { MinPoints: int.MinValue }
        ? null
        : GetActiveSubdivision(subdivision.MinPoints - 1, subdivision.Division.Name);

    /// <summary>Collects all tables from the imported records.</summary>
    public void PostImport()
    {
        // Runs as the second import step, because GetAll can give complete tables only once the
        // records have been read.
        Cars = Db.GetAll<CarBalance>();
        Purchases = Db.GetAll<InAppPurchaseBalance>();
        Offers = Db.GetAll<Offer>();
        Rims = Db.GetAll<CarCustomizeRimBalance>();
        RaceModes = Db.GetAll<RaceModeBalance>();
        ItemMappings = Db.GetAll<ItemMappingBalance>();
        TrackRotations = Db.GetAll<TrackRotationBalance>();
        LeaderboardRewards = Db.GetAll<LeaderboardRewardsBalance>();
        CampaignRaces = Db.GetAll<CampaignRaceBalance>();
        CampaignClasses = Db.GetAll<CampaignClassBalance>();
        // Copies the currencies into an array created as Item[]. A CurrencyItem[] could be
        // assigned as well, but would throw if another kind of item were stored in it.
        Items = [.. Db.GetAll<CurrencyItem>()];
        PlayerInitials = Db.GetAll<PlayerInitialBalance>();
        TicketConfigs = Db.GetAll<TicketConfigBalance>();
        CarClassRarityParams = Db.GetAll<CarClassRarityParamsBalance>();
        CarMaintenance = Db.GetAll<CarMaintenanceBalance>();
        CustomizePrices = Db.GetAll<CarCustomizePriceBalance>();
        // GetAll also returns derived types, so this one table mixes gearbox, nitro and power
        // limits.
        TuningBalances = [.. Db.GetAll<CarTuningBalance>().Where(tuning => tuning.IsCommon)];
        CarDealerCars = Db.GetAll<CarDealerCarBalance>();
        Rewards = Db.GetAll<RewardBalance>();
        AllClubSettings = Db.GetAll<ClubSettingsBalance>();
        ClubNftWorkshopsSettings = Db.GetAll<ClubNftWorkshopBalance>();
        ClubIcons = Db.GetAll<ClubIconsBalance>();
        Missions = Db.GetAll<MissionBalance>();
        DailyMissionsRewards = Db.GetAll<DailyMissionsRewardBalance>();
        Divisions = Db.GetAll<DivisionSeasonBalance>();
        Subdivisions = Db.GetAll<SubdivisionBalance>();
        DivisionRewards = Db.GetAll<DivisionCompletionReward>();
        BotDifficulties = Db.GetAll<BotDifficultyBalance>();
        NotificationBalance = Db.GetAll<NotificationConfig>();

        // Settings that exist once are taken as the first record of their type, or null if there
        // is none. The exclamation marks below only quiet the compiler: PersonalWorkshop and
        // TimersSkipBalance can be null too.
        Stakes = Db.GetAll<StakesBalance>().FirstOrDefault();
        PersonalWorkshop = Db.GetAll<PersonalWorkshopBalance>().FirstOrDefault()!;
        DailyDeals = Db.GetAll<DailyDealsBalance>().FirstOrDefault();
        RateUsSettings = Db.GetAll<RateUsSettingsBalance>().FirstOrDefault();
        TimersSkipBalance = Db.GetAll<TimersSkipBalance>().FirstOrDefault()!;
        // Reads the Divisions property, so it must come after the assignment of that table above.
        DivisionSeasonBalance = Divisions.FirstOrDefault();
        FeatureSwitch = Db.GetAll<FeatureSwitchBalance>().FirstOrDefault();
    }

    /// <summary>Does nothing, because no row contains values for this record.</summary>
    protected override void Import() { }

    /// <summary>Does nothing, because the content compiler validates the records, including rules across several of them.</summary>
    public void Validate(IBalanceValidator validator) { }

    /// <summary>Resolves the items of all amounts, because packages store only their names.</summary>
    [OnDeserialized]
    private void PostDeserialize(StreamingContext context)
    {
        // The callback runs after the whole object has been read, so Items is filled before
        // amounts look for their items in it. Required throws on an empty table, so entry 0 exists
        // here.
        ResolveItems(Required<PlayerInitialBalance>(PlayerInitials)[0].InitialItems);
        // A car with an empty list of upgrades passes; only a missing list is an error.
        foreach (var car in Required<CarBalance>(Cars))
            foreach (var upgrade in car.Upgrades ?? throw new BalanceContentException($"The car {car.Name} has no upgrades"))
                ResolveItems(upgrade.InstallCost);
        foreach (var price in Required<CarCustomizePriceBalance>(CustomizePrices)) price.Price.Initialize(this);
        foreach (var offer in Required<CarDealerCarBalance>(CarDealerCars)) offer.Cost.Initialize(this);
        foreach (var reward in Required<RewardBalance>(Rewards)) reward.Initialize(this);
        // Only the first record of club settings is resolved, the one that ClubSettings returns.
        ResolveItems(ClubSettings?.CreationCost);
        // Stakes and daily deals are optional, and a package without them skips these steps.
        Stakes?.EntryStake.Initialize(this);
        DailyDeals?.RefreshCostMin.Initialize(this);
        DailyDeals?.RefreshCostMax.Initialize(this);
        // Missions and daily rewards may be null or empty, unlike the tables that go through
        // Required.
        foreach (var mission in Missions ?? []) mission.Initialize(this);
        foreach (var step in DailyMissionsRewards ?? []) step.Initialize(this);
    }

    /// <summary>
    /// Treats a missing array as an empty one, so an upgrade or a club without a cost needs no
    /// check by the caller.
    /// </summary>
    private void ResolveItems(ItemArray? amounts)
    {
        foreach (var amount in amounts ?? []) amount.Initialize(this);
    }

    /// <summary>
    /// Rejects a missing and an empty table alike and otherwise returns the same array, so that
    /// calls can be used directly in a loop. For cars, the message reads "The balance has no
    /// CarBalance".
    /// </summary>
    private static T[] Required<T>(T[]? table) =>
        table is null or [] ? throw new BalanceContentException($"The balance has no {typeof(T).Name}") : table;
}
