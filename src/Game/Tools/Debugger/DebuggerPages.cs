using Game.Debug;
using QVX.UI;
using Vantra;
using YKDebugger.CodeBase;

namespace QVX.Tools;

/// <summary>The developer's windows over a race.</summary>
internal static class DebuggerPages
{
    [Address("Gallery/Development/Closed")]
    private static SceneObject[] Closed() => OverRace<ClosedState>();

    [Address("Gallery/Development/Debugger")]
    private static SceneObject[] Log() => OverRace<LogViewState>();

    [Address("Gallery/Development/Menu")]
    private static SceneObject[] Menu() => Gallery.Opens(static async () =>
    {
        await MainScreen.Open();
        DebugMenu.Show();
    });

    private static SceneObject[] OverRace<TState>() where TState : IUiState =>
    [
        .. (SceneObject[])Catalogue.Find("Gallery/Hud/Race")!.Make(),
        new("debugger")
        {
            new OpensScreen
            {
                Open = static () =>
                {
                    var config = new YkDebuggerConfig();
                    var logs = new LogContainer(config);
                    logs.RegisterLog("The race is on.", "", LogKind.Log);
                    logs.RegisterLog("The opponent's car has no name.", "", LogKind.Warning);
                    logs.RegisterLog("InvalidOperationException: There is no such gear.", "   at QVX.Race.Gearbox.Shift()\n   at QVX.Race.Car.Step()", LogKind.Exception);
                    new UiStateMachine(config, logs).Enter<TState>();
                    DebugFpsMeter.IsVisible = true;
                    return Task.CompletedTask;
                },
            },
        },
    ];
}
