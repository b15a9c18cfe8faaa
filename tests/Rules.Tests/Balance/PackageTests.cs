/*
 * Checks how balance packages are loaded, patched and downloaded. Package imports a small set of
 * records and serializes them to BSON, and Source wraps the bytes for LoadFromSources; tests
 * compress, cut, rename or leave out parts to provoke errors. A broken base package stops the
 * load, while a broken patch is skipped. The download test puts Server in place of the network and
 * counts its requests to see what came from the cache.
 */
using System.Net;
using System.Text;
using Balance;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.Serialization;

namespace QVX.Tests.Balance;

public class PackageTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APackageIsRestoredWithTheReferencesBetweenItsRecords(bool compress)
    {
        var database = BalanceDatabase.LoadFromSources(Source("base", Package().Compress(compress)));

        var balance = database.Get<GameBalance>();
        var car = Assert.Single(balance.Cars);
        var soft = database.Get<Item>("soft");
        // Same rather than Equal: references must lead to the one record in the database, not to a
        // copy that merely looks alike.
        Assert.Same(car, database.Get<CarBalance>("wren"));
        Assert.Same(car, balance.CarDealerCars[0].Car);
        Assert.Same(soft, balance.CarDealerCars[0].Cost.Item);
        Assert.Same(soft, balance.PlayerInitial.InitialItems[0].Item);
        Assert.Same(soft, car.Upgrades[0].InstallCost[0].Item);
        Assert.Equal(TimeSpan.FromHours(26), car.Upgrades[0].InstallDuration);
        Assert.Equal(["base"], database.Definitions);
    }

    /// <summary>
    /// The 65 MB array is one over the limit, yet tiny when compressed, so the size has to be
    /// checked while unpacking. Leaving out offer or start removes the only record of a type that
    /// the game balance needs.
    /// </summary>
    public static TheoryData<byte[], string> BrokenPackages => new()
    {
        { Package()[..500], "'base' is damaged" },
        { Package().Compress()[..500], "'base' is damaged" },
        { new byte[65 << 20].Compress(), "unpacks to more than 64 MB" },
        { Renamed(Package(), "\nSheet", "\0Sheet"), "'base' is damaged" },
        { Renamed(Package(), "CarDealerCarBalance", "CarDealerXxxBalance"), "CarDealerXxxBalance" },
        { [], "no records" },
        { Package(without: "offer"), "CarDealerCarBalance" },
        { Package(without: "start"), "PlayerInitialBalance" },
    };

    [Theory, MemberData(nameof(BrokenPackages))]
    public void ABrokenPackageReportsWhatIsWrong(byte[] package, string message)
    {
        var thrown = Assert.Throws<BalanceContentException>(() => BalanceDatabase.LoadFromSources(Source("base", package)));
        Assert.Contains(message, thrown.Message);
    }

    /// <summary>
    /// A patch fails when it names a record that the base lacks (swift), when its maps don't state
    /// their type, or without a Replacement. The base then loads alone.
    /// </summary>
    [Theory]
    [InlineData("""{"Tag":"t","Replacement":{"$type":"MAP","wren":{"$type":"MAP","Hide":true}}}""", true)]
    [InlineData("""{"Tag":"t","Replacement":{"$type":"MAP","swift":{"$type":"MAP"}}}""", false)]
    [InlineData("""{"Tag":"t","Replacement":{"wren":{}}}""", false)]
    [InlineData("""{"Tag":"t"}""", false)]
    public void APatchThatFailsIsSkipped(string patch, bool isLoaded)
    {
        // The nested values are declared as object, so $type has to name the dictionary type for
        // them to be read as dictionaries.
        const string map = "System.Collections.Generic.Dictionary`2[[System.String, mscorlib],[System.Object, mscorlib]], mscorlib";
        var document = Serializer.DeserializeFromJson<Dictionary<string, object>>(patch.Replace("MAP", map))!;

        var database = BalanceDatabase.LoadFromSources(Source("base", Package()), Source("patch", Serializer.SerializeToBson(document)));

        Assert.Equal(isLoaded ? ["base", "patch"] : ["base"], database.Definitions);
        Assert.Single(database.Get<GameBalance>().Cars);
    }

    [Fact]
    public async Task ADownloadIsRetriedAndCachedOnceItIsValid()
    {
        // Four refusals, an error page and the package make up the six requests counted at the
        // end.
        var server = new Server(failures: 4, Encoding.UTF8.GetBytes("an error page"), Package());
        var provider = new RemoteBalanceProvider(client: new HttpClient(server));
        // A fresh address can't match an entry that is already cached.
        string[] urls = [$"http://localhost/{Guid.NewGuid()}"];

        await Assert.ThrowsAsync<BalanceContentException>(() => provider.Load(urls));
        // The error page must not have been cached, or this load would fail too. The next load
        // takes the package from the cache.
        Assert.Single((await provider.Load(urls)).Get<GameBalance>().Cars);
        Assert.Single((await provider.Load(urls)).Get<GameBalance>().Cars);

        // A base address that is not an absolute URI fails without a request, whereas an unusable
        // patch address is just skipped.
        await Assert.ThrowsAsync<UriFormatException>(() => provider.Load(["package", .. urls]));
        Assert.Single((await provider.Load([.. urls, "patch", "/patch"])).Definitions); // on Linux, the second one is the URI of a file
        Assert.Equal(6, server.Requests);
    }

    private static BalanceSource Source(string url, byte[] bytes) => new(url, new MemoryStream(bytes));

    /// <summary>
    /// Latin1 maps bytes to characters one to one, so the bytes around the name survive. The new
    /// text must be as long as the old one, because BSON stores lengths.
    /// </summary>
    private static byte[] Renamed(byte[] package, string type, string other) =>
        Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(package).Replace(type, other));

    /// <summary>
    /// Records are imported before those that refer to them, because a reference is looked up
    /// during the import: soft comes first, and offer after wren.
    /// </summary>
    private static byte[] Package(string? without = null)
    {
        BalanceDatabase database = [];
        database.Import<CurrencyItem>("soft");
        database.Import<CarBalance>("wren", "AssetName = wren");
        database.Import<CarUpgradeBalance>("wren.Engine", "Duration = 26h", "Cost_1_Item = soft", "Cost_1_Amount = 5");
        database.Import<CarCustomizePriceBalance>("paint");
        database.Import<GrantRewardBalance>("reward", "ItemsToGrant_1_Item = soft");
        database.Import<PlayerInitialBalance>("start", "InitialItems_1_Item = soft");
        database.Import<CarDealerCarBalance>("offer", "Car = wren", "Cost_Item = soft");

        BalanceDatabase kept = [.. database.Where(record => record.Name != without)];
        foreach (var car in database.GetAll<CarBalance>())
        {
            // PostImport takes no database, so this import with just the name ties the car to kept
            // before its upgrades are collected.
            car.Import(new Dictionary<string, string> { ["Name"] = car.Name }, kept);
            car.PostImport();
        }
        // GameBalance comes last, as it gathers the records already in kept.
        kept.Import<GameBalance>("GameBalance").PostImport();
        return Serializer.SerializeToBson(new BalancePackageData { Data = [.. kept.Select(record => new BalanceSerializeData { Data = record })] });
    }

    /// <summary>Breaks off some connections, then returns its responses in turn, and from then on the last one.</summary>
    private sealed class Server(int failures, params byte[][] answers) : HttpMessageHandler
    {
        public int Requests { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // With four failures, requests 1 to 4 give -4 to -1 and so status 503; request 5 gives
            // 0, the first answer. Min then repeats the last answer instead of running past the
            // array.
            var answer = ++Requests - failures - 1;
            return Task.FromResult(answer < 0
                ? new HttpResponseMessage(HttpStatusCode.ServiceUnavailable)
                : new HttpResponseMessage { Content = new ByteArrayContent(answers[Math.Min(answer, answers.Length - 1)]) });
        }
    }
}
