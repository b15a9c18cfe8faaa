using Balance;
using QVX.BackEnd;
using QVX.Cloud.Shared.Remote.Local;
using QVX.Files;
using QVX.Net;
using QVX.Race;

namespace QVX.Tools;

/// <summary>A back end with the game's content, for players in other processes.</summary>
public sealed class CityServer : IDisposable
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");
    private readonly LocalLambdaServer _wire;
    private readonly SignInPage? _signIn;

    private CityServer(BackEndCore core, LocalLambdaServer wire, SignInPage? signIn) => (Core, _wire, _signIn) = (core, wire, signIn);

    public BackEndCore Core { get; }

    /// <param name="races">The network in which duels take place; null for the real one.</param>
    public static CityServer Open(ServerOptions options, NetEnvironment? races = null)
    {
        var balance = Read("BalancePackageData");
        var cars = CarsFile.Load(Path.Combine(Content, "VyroConfigs", "cars.json"));
        var publisher = options.HasPublisher ? new FilePublisher(new DataFolder(options.Folder).GetSubfolder("publisher"), TimeProvider.System) : null;
        var core = new BackEndCore(new BackEndSetup
        {
            Balance = BalanceDatabase.LoadFromSources(new BalanceSource("", new MemoryStream(balance))),
            City = CityContent.Load(Read("CityPackageData")),
            Cars = cars,
            Publisher = publisher,
            ChecksRaces = options.ChecksRaces,
            RaceHost = new RaceHost(cars, options.Ip.ToString(), races),
            Files = new FolderFiles(new DataFolder(options.Folder)),
            Country = BackEndSetup.FindCountry(),
            AppVersion = Version.Parse(typeof(CityServer).Assembly.GetName().Version!.ToString(3)),
        });
        SignInPage? signIn = null;
        try
        {
            signIn = publisher is null ? null : new(options.Address, publisher);
            return new CityServer(core, new LocalLambdaServer(options.Address, client => new InProcessLink(core, client: client), LocalLink.ComputeContentHash(balance)), signIn);
        }
        catch
        {
            signIn?.Dispose();
            core.Dispose();
            throw;
        }
    }

    public void Dispose()
    {
        _wire.Dispose();
        _signIn?.Dispose();
        Core.Dispose();
    }

    private static byte[] Read(string package) => File.ReadAllBytes(Path.Combine(Content, "Balance", "Generated", package + ".package"));
}
