using QVX.Content;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests;

public sealed class ContentTests : IDisposable
{
    private static readonly string Original = Path.Combine(AppContext.BaseDirectory, "content");

    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    public ContentTests()
    {
        foreach (var part in new[] { "balance", "city", "cars/physics", "locales/en", "." })
            foreach (var file in Directory.GetFiles(Path.Combine(Original, part)))
            {
                Directory.CreateDirectory(Path.Combine(_folder, part));
                File.Copy(file, Path.Combine(_folder, part, Path.GetFileName(file)));
            }
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact, Trait("Length", "long")]
    public void TheContentIsValidAndAlwaysCompilesToTheSameBytes()
    {
        var errors = new ContentErrors();
        var build = ContentBuild.Run(_folder, errors);

        Assert.Empty(errors.All);
        Texts.Check(_folder, build!.Database, build.PlaceOf, errors);
        Texts.Check(_folder, build.City, build.PlaceInCity, errors);
        Assert.Empty(errors.All);

        var balance = build.Database.Get<GameBalance>();
        var steps = CountRows("upgrades.txt", static row => char.IsAsciiDigit(row[0]));
        Assert.Equal(Directory.GetFiles(Path.Combine(_folder, "cars/physics")).Length, balance.Cars.Length);
        Assert.All(balance.Cars, car => Assert.Equal(steps * build.Database.GetAll<UpgradeBaseBalance>().Length, car.Upgrades.Count));
        Assert.Equal(CountRows("campaign_*.txt", static row => row.StartsWith("race_", StringComparison.Ordinal)), balance.CampaignRaces.Length);
        Assert.Equal(build.Package, ContentBuild.Run(_folder, errors)!.Package);

        // Beginners win the first races in their starting car. The last two races of the chapter are close for a learner.
        var report = new BalancingReport(balance, build.Cars);
        Assert.All(balance.CampaignRaces[..3], race => Assert.InRange(report.PlayerTime(race, Skill.Beginner, 0), 1, report.OpponentTime(race)));
        Assert.All(balance.CampaignRaces[3..5], race => Assert.InRange(report.PlayerTime(race, Skill.Learner, 0) - report.OpponentTime(race), -.3f, .2f));

        // After a change to cars or physics, the rivals have to be adjusted: --rivals.
        var bosses = balance.CampaignRaces.Where((_, i) => i % 20 == 19).ToArray();
        var rivals = bosses.AsParallel().Select(race => (race.Name, Goal: build.Goals[race], Share: report.ShareNeeded(race))).ToArray();
        Assert.DoesNotContain(rivals, rival => Math.Abs(rival.Share - rival.Goal) > .04f);

        // A player who has all upgrades for the first car of a class cannot improve it any further. With a third of a beginner's
        // mistakes, they must then be about as fast as the last rival.
        var slow = bosses.AsParallel().Select(race => (race.Name, Behind:
            (report.PlayerTime(race, Skill.Beginner, steps) + 2 * report.PlayerTime(race, Skill.Average, steps)) / 3 - report.PlayerTime(race, build.Goals[race]))).ToArray();
        Assert.DoesNotContain(slow, driver => driver.Behind > .02f);

        // A more expensive car of a class is faster, and is shown as such.
        foreach (var offers in balance.CarDealerCars.GroupBy(offer => offer.Car.CarClass))
        {
            var cars = offers.OrderBy(offer => offer.Cost.Amount).Select(offer => offer.Car).ToArray();
            Assert.Equal(cars, cars.OrderByDescending(car => car.QuarterMileTime));
            Assert.Equal(cars, cars.OrderBy(car => CarCalculator.CalculateUpgradeRating(null, build.Cars[car].CarDesc)));
        }

        // Launching or shifting outside of the green range must not gain a noticeable amount of time. The report marks losses above
        // GreenMargin, which the Vixa exceeds by up to a hundredth of a second.
        var ways = from car in balance.Cars.AsParallel() from upgrades in new[] { 0, 8 } select (car.Name, upgrades, Lost: report.GetLossInGreenRange(car, upgrades));
        Assert.DoesNotContain(ways.ToArray(), way => way.Lost > BalancingReport.GreenMargin + .015f);

        // The launch must also matter in every car.
        var launches = balance.Cars.AsParallel().Select(car => (car.Name, Lost: report.GetLossByBadLaunch(car))).ToArray();
        Assert.DoesNotContain(launches, launch => launch.Lost is < BalancingReport.LeastForALaunch or > BalancingReport.MostForALaunch);
        Assert.InRange(launches.Average(launch => launch.Lost), .3f, .4f);
        var fullRevs = balance.Cars.AsParallel().Select(car => (car.Name, Lost: report.LostAtFullRevs(car))).ToArray();
        Assert.DoesNotContain(fullRevs, launch => launch.Lost is < .15f or > BalancingReport.MostForALaunch);

        var bottles = balance.Cars.AsParallel().Select(car => (car.Name, Won: report.GetNitroGain(car))).ToArray();
        Assert.DoesNotContain(bottles, bottle => bottle.Won is < BalancingReport.LeastForTheBottle or > BalancingReport.MostForTheBottle);
    }

    /// <summary>Each case changes the real content once: the file, the text to replace, its replacement, and the expected error.</summary>
    [Theory]
    // Syntax
    [InlineData("items.txt", "[CurrencyItem]", "[CurrencyItem", "does not have the form [Type]")]
    [InlineData("items.txt", "[CurrencyItem]", "[Currency]", "Unknown record type Currency", 2)]
    [InlineData("items.txt", "SoftCurrencyItem = soft", "SoftCurrencyItem soft", "does not have the form 'Key = text'")]
    [InlineData("items.txt", "HardCurrencyItem = hard", "HardCurrencyItem = hard\nHardCurrencyItem = soft", "HardCurrencyItem is defined twice", 1)]
    [InlineData("classes.txt", "rarity_4 | 4", "rarity_4 | 4 | 4", "has 3 cells, but the table has 2 columns")]
    [InlineData("races.txt", "DelayGreen = 3", "DelayGreen = 1,5", "with a decimal point")]
    [InlineData("items.txt", "1000 soft, 10 hard", "1000, 10 hard", "'1000' is not an amount")]
    // Values of records
    [InlineData("races.txt", "DelayGreen = 3", "DelayGreeen = 3", "CountdownTrafficLightBalance has no DelayGreeen")]
    [InlineData("races.txt", "DelayGreen = 3", "DelayGreen = soon", "'soon'")]
    [InlineData("races.txt", "Distance12     |\n", "Distance13     |\n", "Distance13")]
    [InlineData("care.txt", "CostItem = soft", "CostItem = sofd", "maintenance_paid, CostItem: there is no record 'sofd'")]
    [InlineData("care.txt", "CostItem = soft", "CostItem = D", "CarClassBalance")]
    [InlineData("classes.txt", "rarity_4 | 4", "rarity_3 | 4", "also the name of the CarRarityBalance")]
    [InlineData("cars.txt", "pomlo_tik ", "kettra_boxen ", "also the name of the CarBalance", null)]
    [InlineData("services.txt", "JoinTimeout = 1d", "JoinTimeout = 1w", "'1w' is not a duration")]
    [InlineData("pomlo_tik.json", "\"gears\": [", "\"gears\": 5, [", "Path 'CarDesc.gearBox")]
    [InlineData("pomlo_tik.json", "\"gears\"", "\"gaers\"", "gaers")]
    [InlineData("care.txt", "DurabilityDecreaseBaseMax = 40", "DurabilityDecreaseBaseMax = 40x", "D_1, DurabilityDecreaseBaseMax: '40x' is not a number", null)]
    [InlineData("services.txt", "JoinTimeout = 1d", "JoinTimeout = 99999999999d", "'99999999999d' is too large")]
    [InlineData("races.txt", "Distance12     |\n", "               |\n", "Distance: is missing")]
    [InlineData("pomlo_tik.json", "\"finalDrive\": 4", "\"finalDrive\": 0", "unusual value: CarDesc.gearBox.finalDrive")]
    [InlineData("pomlo_tik.json", "\"upPercent\": ", "\"upPercent\": 9", "unusual value: CarDesc.weight.upPercent")]
    // Input for generators
    [InlineData("upgrades.txt", "kettra_boxen ", "kettra_boxes ", "There is no car kettra_boxes")]
    [InlineData("classes.txt", "B    | 6     | 1.5\n", "C    | 6     | 1.5\n", "[factors] has C twice")]
    [InlineData("classes.txt", "D    | 1     | 1\n", "D    | one   | 1\n", "D, Price: 'one' is not a number")]
    [InlineData("upgrades.txt", "| tier_1 | 5s ", "| tier_9 | 5s ", "Tier: there is no record 'tier_9'")]
    // Every record
    [InlineData("care.txt", "SkipItem = hard", "", "SkipItem is missing", -1)]
    [InlineData("races.txt", "Template = TrafficLights/Countdown", "", "Template is missing", -1)]
    [InlineData("classes.txt", "#37D6B4FF", "#37D6B4", "write '#' and eight hexadecimal digits")]
    [InlineData("care.txt", "[TimersSkipBalance timer_skip]\nSkipItem = hard\nAPriceParam = 1\nBPriceParam = 0\n", "", "there must be one TimersSkipBalance", null)]
    // Rules that protect players from losses and dead ends
    [InlineData("items.txt", "1000 soft, 10 hard", "100 soft, 10 hard", "its InitialItems are not enough to buy a car", -1)]
    [InlineData("care.txt", "RestoreToPercentage = 0.6", "RestoreToPercentage = 0", "would always be refused", null)]
    [InlineData("care.txt", "APriceParam = 1", "APriceParam = 0", "skip timers for free", null)]
    [InlineData("care.txt", "DefaultCustomizeTime = 5s", "DefaultCustomizeTime = -5s", "DefaultCustomizeTime is below 0", null)]
    [InlineData("care.txt", "duel_win_D  | ", "duel_win_D  | -", "ItemsToGrant is below 0")]
    [InlineData("campaign_d.txt", "rival_d_4_5 | ravnik_skarn | ", "rival_d_4_5 | ravnik_skarn | 118 | -500 | 1.1 | -0.1 | 99 | 0.25\n# ", "race_1d_4_5: no car of its class can win it", null)]
    [InlineData("duels.txt", "EntryStake$ = 250 soft", "EntryStake$ = 250 soft_erc", "costs soft_erc, which no reward gives", -1)]
    [InlineData("campaign_c.txt", "chapter_c_2 | 0.", "chapter_c_5 | 0.", "chapter_c_2: has no row under [shares]", null)]
    [InlineData("campaign_c.txt", "| finish_c_2", "|           ", "needs a CompletionReward")]
    // References between records
    [InlineData("missions.txt", "once_buy_3 ", "once buy 3 ", "a name can only contain letters")]
    [InlineData("care.txt", "RestoreToPercentage = 0.6", "RestoreToPercentage = 0.6\nCostItem = soft", "there must be a free maintenance", null)]
    [InlineData("campaign_d.txt", "race_1d_1_2 | chapter_d_1     | 2 ", "race_1d_1_2 | chapter_d_1     | 3 ", "the next one must be 2")]
    [InlineData("campaign_d.txt", "race_1d_4_5 | chapter_d_4     | 5 ", "race_1d_0_5 | chapter_d_4     | 5 ", "its name must also be later")]
    [InlineData("campaign_d.txt", "| duels ", "| duel  ", "no campaign race grants duels", null)]
    [InlineData("campaign_d.txt", "again_d_3  | 200 soft", "again_d_3  | 200 hard", "could not continue", null)]
    [InlineData("looks.txt", "Spoiler        | A B C ", "Spoiler        | A B ", "its class has no price for Spoiler 'C'", null)]
    [InlineData("looks.txt", "StockMaterial = S", "StockMaterial = Z", "has Colors Z", null)]
    [InlineData("upgrades.txt", "7    | tier_3", "10 | tier_3 | 60s | 0.01 | 1 | 1 | 1 | 1 | 1\n7    | tier_3", "the next one must be 9", null)]
    [InlineData("pomlo_tik.json", "\"gearShiftingDelay\": 0.26", "\"gearShiftingDelay\": 0.16", "bots skip gears", null)]
    [InlineData("missions.txt", "daily_step_5 | 100 ", "daily_step_5 | 101 ", "a day's missions give 100")]
    [InlineData("missions.txt", "BuyAnyItem       | 2 ", "BuyAnyItem       | 0 ", "TargetAmount must be above 0")]
    // The city
    [InlineData("drivers.txt", "kettra_boxen      | 0.32", "korvo_lancet      | 0.32", "korvo_lancet is of class A")]
    [InlineData("drivers.txt", "| 0.55  | loose_nuts", "| 0.55  | loose_bolts", "there is no club loose_bolts")]
    [InlineData("city/clubs.txt", "| ines_park ", "| jo_varga  ", "its Leader jo_varga is not a member")]
    [InlineData("seasons.txt", "@2026-02-02", "@2026-02-03", "must start when the previous one ends")]
    [InlineData("rivals.txt", "race_1d_1_5 | jo_varga ", "race_1d_1_5 | aino_vuori ", "aino_vuori does not drive ostrel_vixa")]
    [InlineData("shop.txt", "100 soft           | 300", "100 sofd           | 300", "must give exactly one item or token")]
    [InlineData("shop.txt", "daily_6, daily_7", "daily_6, daily_8", "the shop daily_8 has no offers")]
    [InlineData("tokens.txt", "| 1, 1, 0 | 6, 0, 0 ", "| 1, 1    | 6, 0, 0 ", "a workshop needs three Slots")]
    public void AnErrorIsReportedWithItsLine(string file, string text, string mistake, string message, int? lineOffset = 0)
    {
        var path = new[] { "balance", "city", "cars/physics", "" }.Select(part => Path.Combine(_folder, part, file)).First(File.Exists);
        var content = File.ReadAllText(path);
        var at = content.IndexOf(text, StringComparison.Ordinal);
        Assert.True(at >= 0, $"{file} no longer has '{text}'");
        File.WriteAllText(path, content[..at] + mistake + content[(at + text.Length)..]);

        var errors = new ContentErrors();
        Assert.Null(ContentBuild.Run(_folder, errors));

        var found = errors.All.FirstOrDefault(error => error.ToString().Contains(message, StringComparison.Ordinal));
        Assert.True(found is not null && errors.All.Count() < 4, string.Join('\n', errors.All.Take(5)));
        if (lineOffset is { } offset) Assert.Equal(new Place(path, content[..at].Count(c => c == '\n') + 1 + offset), found.Place);
    }

    [Fact]
    public void ReleasedNamesMustRemain()
    {
        var file = Path.Combine(_folder, "released.txt");
        File.AppendAllLines(file, ["item soft", "car ghost"]);

        var errors = new ContentErrors();
        Assert.Null(ContentBuild.Run(_folder, errors));

        var error = Assert.Single(errors.All);
        Assert.Equal(new Place(file, File.ReadLines(file).Count()), error.Place);
    }

    private int CountRows(string files, Func<string, bool> isMeant) =>
        Directory.GetFiles(Path.Combine(_folder, "balance"), files).SelectMany(File.ReadLines).Count(row => row.Length > 0 && isMeant(row));
}
