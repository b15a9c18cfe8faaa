using Game.Debug;
using QVX.Render;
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
    private static SceneObject[] Menu() => OverRace(static () => DebugMenu.Create(DevelopmentTools.Cheats).Open("Cheats"));

    /// <summary>Shows the bloom alone. Post-processing needs the middle quality tier or a higher one.</summary>
    [Address("Gallery/Development/Bloom")]
    private static SceneObject[] Bloom() => OverRace(static () =>
    {
        DebugMenu.Create(DevelopmentTools.Cheats);
        var chain = PostProcessor.Common;
        var bloom = chain.RenderTextures.Index().First(static picture => picture.Item.Name.StartsWith("Bloom")).Index;
        chain.Debugger = new() { Mode = PostProcessorDebugger.DebugMode.Color, ActiveRenderTextureIndex = bloom };
    });

    private static SceneObject[] OverRace<TState>() where TState : IUiState => OverRace(static () =>
    {
        var config = new YkDebuggerConfig();
        var logs = new LogContainer(config);
        logs.RegisterLog("The race is on.", "", LogKind.Log);
        logs.RegisterLog("The opponent's car has no name.", "", LogKind.Warning);
        logs.RegisterLog("InvalidOperationException: There is no such gear.", "   at QVX.Race.Gearbox.Shift()\n   at QVX.Race.Car.Step()", LogKind.Exception);
        new UiStateMachine(config, logs).Enter<TState>();
        DebugFpsMeter.IsVisible = true;
        DebugMenu.Create(DevelopmentTools.Cheats);
    });

    private static SceneObject[] OverRace(Action show) =>
    [
        .. (SceneObject[])Catalogue.Find("Gallery/Hud/Race")!.Make(),
        new("debugger")
        {
            new ScreenOpener
            {
                Open = () =>
                {
                    show();
                    return Task.CompletedTask;
                },
            },
        },
    ];
}
