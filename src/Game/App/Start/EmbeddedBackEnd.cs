using Q2X.RaceServer.Common;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Files;
using QVX.Race;
using Vantra;

namespace QVX;

/// <summary>Does the slow work that needs no window, on other threads, while the driver opens one.</summary>
internal static class EmbeddedBackEnd
{
    private static readonly string CarsPath = Path.Combine(System.AppContext.BaseDirectory, "content", "VyroConfigs", "cars.json");
    private static readonly string Country = BackEndSetup.FindCountry(); // read before the game sets the culture of its own language
    private static readonly Lock Lock = new();
    private static Task<BackEndCore>? _core;

    /// <summary>Starts the back end inside the game, which keeps its players in this folder.</summary>
    public static void Begin(DataFolder folder)
    {
        lock (Lock) _core = Task.Run(() => MakeCore(folder));
    }

    /// <summary>Connects to the back end inside the game. Starts it again after a failure, since a missing file may have been restored.</summary>
    public static async Task<IBackEndLink> Connect()
    {
        Task<BackEndCore> core;
        lock (Lock) core = _core is null or { IsFaulted: true } ? _core = Task.Run(() => MakeCore(AppData.Folder)) : _core;
        return new InProcessLink(await core);
    }

    /// <summary>Problems with the player's files that they should know about.</summary>
    public static IReadOnlyCollection<Notice> Notices => _core is { IsCompletedSuccessfully: true } core ? core.Result.Notices : [];

    /// <summary>Stops the back end, which saves the simulated city.</summary>
    public static void End()
    {
        try
        {
            if (_core is { IsCompletedSuccessfully: true } core) core.Result.Dispose();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The back end's last changes could not be saved: {e.Message}");
        }
    }

    /// <exception cref="BalanceContentException">The file is missing or damaged.</exception>
    internal static Dictionary<string, FullCarDesc> LoadCars(string path)
    {
        try
        {
            return CarsFile.Load(path);
        }
        catch (Exception e)
        {
            throw new BalanceContentException($"The physics descriptions of the cars cannot be read: {e.Message}", e);
        }
    }

    private static async Task<BackEndCore> MakeCore(DataFolder folder)
    {
        var carsFile = Task.Run(static () => LoadCars(CarsPath));
        var balance = await GameContent.LoadAsync();
        var cars = await carsFile;
        return new(new()
        {
            Balance = balance,
            Cars = cars,
            RaceHost = new RaceHost(cars),
            Files = new FolderFiles(folder.GetSubfolder("players")),
            City = GameContent.City,
            AppVersion = Version.Parse(AppInfo.Version),
            Country = Country,
            RunsInsideGame = true,
            AllowsAdminCommands = AppInfo.IsDevelopment,
        });
    }
}
