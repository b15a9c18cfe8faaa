using System.Net;
using Game.Debug;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using Vantra;
using YKDebugger.CodeBase;

namespace QVX.Tools;

/// <summary>Starts the tools for developers: the log and some cheats, in a browser and over the game.</summary>
internal static class DevelopmentTools
{
    private const int MorePorts = 9;

    public static void Begin(YkDebuggerConfig? config = null)
    {
        if (!AppInfo.IsDevelopment) return;
        Log.IsDebugEnabled = true;
        config ??= new();
        var logs = new LogContainer(config);
        new UiStateMachine(config, logs).Enter<ClosedState>();
        DebugMenu.Create(Cheats);
        for (var last = config.Port + MorePorts; ; config.Port++)
        {
            try
            {
                var server = new WebServer(config, logs, new(GameApp.Title, AppInfo.Version), Cheats);
                Window.Quitting += server.Dispose;
                Log.Info($"Log and cheats are at {server.Address}");
                return;
            }
            catch (HttpListenerException) when (config.Port < last) { } // another window of the game has it
            catch (HttpListenerException e)
            {
                Log.Error($"The page with the log and the cheats is not available: port {config.Port} cannot be opened: {e.Message}");
                return;
            }
        }
    }

    public static CheatContainer Cheats { get; } = new()
    {
        { "Player", "10,000 coins", static () => Give("soft", 10_000) },
        { "Player", "100 gems", static () => Give("hard", 100) },
        { "Player", "Another car", static () => Services.User.DebugAddCar(FindNewCar()) },
        { "Player", "Finish the chapter", FinishChapter },
        { "Race", "Switch automatic gears", SwitchAutoPilot },
        { "Picture", "Frame rate", static () => DebugFpsMeter.IsVisible = !DebugFpsMeter.IsVisible },
        { "Picture", "Last lines of the log", static () => ConsoleLogController.IsVisible = !ConsoleLogController.IsVisible },
    };

    private static void Give(string item, decimal amount) =>
        Services.User.RunAdminCommand(new AdminAdjustCurrencyCommand(new ItemAmount(Services.Balance.GetItem(item), amount), "debug")).Forget();

    /// <summary>Marks the current chapter as won. That unlocks what follows it, but gives no rewards.</summary>
    private static void FinishChapter()
    {
        var player = Services.User.Game;
        var chapter = player.GameBalance.GetLatestUnlockedCampaignRace(player.PlayerState.CampaignProgress)!.CampaignChapter;
        var last = player.GameBalance.CampaignRaces.Last(race => race.CampaignChapter == chapter);
        Services.User.RunAdminCommand(new SetCampaignProgressCommand("debug") { RaceToSet = new(last) }).Forget();
    }

    private static void SwitchAutoPilot()
    {
        RuntimeRaceSettings.UseAutoPilot = !RuntimeRaceSettings.UseAutoPilot;
        RuntimeRaceSettings.Save();
    }

    private static string FindNewCar() => Services.Balance.Cars.First(static car => !car.Hide && !Services.User.HasCarByExternalId(car.Id)).Id;
}
