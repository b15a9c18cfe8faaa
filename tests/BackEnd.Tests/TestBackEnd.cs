using Balance;
using Q2X.RaceServer.Common;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Game;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests;

/// <summary>A back end with the real content, whose clock and files are controlled by the test.</summary>
internal sealed class TestBackEnd : IDisposable
{
    public static readonly BalanceDatabase Balance = BalanceDatabase.LoadFromSources(new BalanceSource("", File.OpenRead(Content("Balance/Generated/BalancePackageData.package"))));
    public static readonly GameBalance Rules = Balance.Get<GameBalance>();

    private static readonly CityContent People = CityContent.Load(File.ReadAllBytes(Content("Balance/Generated/CityPackageData.package")));
    public static readonly IReadOnlyDictionary<string, FullCarDesc> Cars = CarsFile.Load(Content("VyroConfigs/cars.json"));

    public TestBackEnd(IStateFiles? files = null, DateTime? now = null, IRaceHost? host = null, IIdentityCheck? identities = null, bool checksRaces = false, bool endsWithTheGame = false)
    {
        (_host, _identities, _checksRaces, _endsWithTheGame) = (host, identities, checksRaces, endsWithTheGame);
        Time = now is { } start ? new ManualTime(start) : new ManualTime();
        Files = files ?? new MemoryFolder();
        Core = Start();
    }

    private readonly IRaceHost? _host;
    private readonly IIdentityCheck? _identities;
    private readonly bool _checksRaces;
    private readonly bool _endsWithTheGame;

    public ManualTime Time { get; }
    public IStateFiles Files { get; }
    public BackEndCore Core { get; private set; }
    public CityContent City => People;

    /// <summary>Gives a player what would otherwise take weeks to earn.</summary>
    public void Grant(TestClient player, Action<GameContext> change) => Core.RunForPlayer(player.Id, new CallContext(), request =>
    {
        change(request.Game);
        request.Save();
        return true;
    });

    /// <summary>Starts the back end again from its files, as after a crash.</summary>
    public void Restart()
    {
        Time.StopTimers();
        Core = Start();
    }

    public void Dispose() => Core.Dispose();

    private static string Content(string path) => Path.Combine(System.AppContext.BaseDirectory, "content", path);

    private BackEndCore Start() => new(new BackEndSetup
    {
        Balance = Balance,
        City = People,
        Cars = Cars,
        Files = Files,
        Country = "FI",
        Time = Time,
        Random = new Random(1),
        RaceHost = _host,
        Identities = _identities,
        ChecksRaces = _checksRaces,
        RunsInsideGame = _endsWithTheGame,
    });
}
