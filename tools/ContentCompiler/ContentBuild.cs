using Balance;
using QVX.SerializationData.Balance;

namespace QVX.Content;

/// <summary>Everything that the game needs from a content folder, validated and ready to be written.</summary>
public sealed class ContentBuild
{
    private ContentBuild(BalanceCompiler balance, CityCompiler city, CarDescriptions cars, RivalGoals goals, string version)
    {
        (Database, PlaceOf, Package, Assets) = (balance.Database, balance.PlaceOf, balance.ToPackage(version), balance.Assets(version));
        (City, PlaceInCity, CityPackage) = (city.Database, city.PlaceOf, city.ToPackage(version));
        (Cars, Goals) = (cars, goals);
    }

    public BalanceDatabase Database { get; }
    public Func<IBalance, Place> PlaceOf { get; }
    public BalanceDatabase City { get; }
    public Func<IBalance, Place> PlaceInCity { get; }
    public CarDescriptions Cars { get; }
    public RivalGoals Goals { get; }
    public byte[] Package { get; }
    public byte[] CityPackage { get; }
    public BalanceAssetData Assets { get; }

    /// <returns>Null when there are errors.</returns>
    public static ContentBuild? Run(string folder, ContentErrors errors)
    {
        var rows = ContentReader.ReadFolder(Path.Combine(folder, "balance"), errors);
        var compiler = BalanceCompiler.Compile(rows, errors);
        var cars = new CarDescriptions(Path.Combine(folder, "cars", "physics"), errors);
        if (!errors.IsEmpty) return null;

        ContentRules.Check(compiler.Database, compiler.PlaceOf, errors);
        ReleasedNames.Check(folder, compiler.Database, errors);
        var goals = new RivalGoals(rows, compiler.Balance, errors);
        if (errors.IsEmpty) cars.Check(compiler.Balance, compiler.PlaceOf, errors);
        if (errors.IsEmpty) CheckRivals(compiler, cars, errors);
        if (!errors.IsEmpty) return null;

        var city = CityCompiler.Compile(ContentReader.ReadFolder(Path.Combine(folder, "city"), errors), rows, compiler.Balance, errors);
        if (!errors.IsEmpty) return null;

        // Measured, so that the car dealer always shows the true time.
        Parallel.ForEach(compiler.Balance.Cars, car => car.QuarterMileTime = TestDriver.Drive(cars[car], default, Distance.Distance14));

        var build = new ContentBuild(compiler, city, cars, goals, File.ReadAllText(Path.Combine(folder, "version.txt")).Trim());
        // Players receive the package, not the records from which it was made.
        var loaded = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(build.Package)));
        ContentRules.Check(loaded, compiler.PlaceOf, errors);
        return errors.IsEmpty ? build : null;
    }

    private static void CheckRivals(BalanceCompiler compiler, CarDescriptions cars, ContentErrors errors)
    {
        var report = new BalancingReport(compiler.Balance, cars);
        foreach (var race in compiler.Balance.CampaignRaces.AsParallel().AsOrdered().Where(race => !report.CanBeWon(race)).ToArray())
            errors.Add(compiler.PlaceOf(race), race.Name, "no car of its class can win it, even with all upgrades");
    }
}
