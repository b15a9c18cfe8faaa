using Balance;

namespace QVX.BackEnd;

/// <summary>The content tables of the city. Read-only after loading, so any thread may use them.</summary>
public sealed class CityContent
{
    /// <summary>The path of the package, next to the balance.</summary>
    public const string PackagePath = "Balance/Generated/CityPackageData";

    public CityContent(BalanceDatabase tables)
    {
        Drivers = tables.GetAll<Driver>();
        Clubs = tables.GetAll<Club>();
        Seasons = new SeasonCalendar(tables.GetAll<Season>());
        Rivals = tables.GetAll<Rival>();
        ShopTabs = tables.GetAll<ShopTab>();
        ShopOffers = tables.GetAll<ShopOffer>();
        ShopBoxes = tables.GetAll<ShopBox>();
        ShopBoxEntries = tables.GetAll<ShopBoxEntry>();
        Tokens = tables.GetAll<Token>();
        PriceFactors = tables.GetAll<PriceFactor>().ToDictionary(factor => factor.Name, factor => factor.Price);
    }

    public static CityContent Empty { get; } = new([]);

    public IReadOnlyList<Driver> Drivers { get; }
    public IReadOnlyList<Club> Clubs { get; }
    public SeasonCalendar Seasons { get; }

    /// <summary>The opponents in campaign races, named like the races.</summary>
    public IReadOnlyList<Rival> Rivals { get; }

    public IReadOnlyList<ShopTab> ShopTabs { get; }
    public IReadOnlyList<ShopOffer> ShopOffers { get; }
    public IReadOnlyList<ShopBox> ShopBoxes { get; }
    public IReadOnlyList<ShopBoxEntry> ShopBoxEntries { get; }
    public IReadOnlyList<Token> Tokens { get; }

    /// <summary>By car class.</summary>
    public IReadOnlyDictionary<string, double> PriceFactors { get; }

    /// <param name="package">As the content compiler writes it.</param>
    public static CityContent Load(byte[] package) =>
        new(BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(package, writable: false))));

    public Driver? FindDriver(string? name) => Drivers.FirstOrDefault(driver => driver.Name == name);
    public Token? FindToken(string? name) => Tokens.FirstOrDefault(token => token.Name == name);
}
