using Balance;
using QVX.BackEnd;
using QVX.Cloud.Shared.Remote.Local;
using QVX.Files;
using QVX.Net;
using QVX.Race;

namespace QVX.Tools;

/// <summary>A back end with the game's content, open to players in other processes.</summary>
public sealed class CityServer : IDisposable
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");
    private readonly LocalLambdaServer _wire;

    private CityServer(BackEndCore core, LocalLambdaServer wire) => (Core, _wire) = (core, wire);

    public BackEndCore Core { get; }

    /// <param name="races">What duels are raced in.</param>
    public static CityServer Open(ServerOptions options, NetEnvironment? races = null)
    {
        var balance = Read("BalancePackageData");
        var cars = CarsFile.Load(Path.Combine(Content, "VyroConfigs", "cars.json"));
        var core = new BackEndCore(new BackEndSetup
        {
            Balance = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(balance))),
            City = CityContent.Load(Read("CityPackageData")),
            Cars = cars,
            ChecksRaces = options.ChecksRaces,
            RaceHost = new RaceHost(cars, options.Ip.ToString(), races),
            Files = new FolderFiles(new DataFolder(options.Folder)),
            Country = BackEndSetup.FindCountry(),
            AppVersion = Version.Parse(typeof(CityServer).Assembly.GetName().Version!.ToString(3)),
        });
        try
        {
            return new CityServer(core, new LocalLambdaServer(options.Address, client => new InProcessLink(core, client: client), LocalLink.GetMark(balance)));
        }
        catch
        {
            core.Dispose();
            throw;
        }
    }

    public void Dispose()
    {
        _wire.Dispose();
        Core.Dispose();
    }

    private static byte[] Read(string package) => File.ReadAllBytes(Path.Combine(Content, "Balance", "Generated", package + ".package"));
}
