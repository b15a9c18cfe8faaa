using Vantra;

namespace QVX.SceneInitializers;

/// <summary>The first scene of the program; it loads the next one at once.</summary>
internal sealed class Bootstrap : Component
{
    [Authored] public required string StartScene { get; init; }

    [Address("Bootstrap")]
    private static SceneObject[] Scene() => [new("bootstrap") { new Bootstrap { StartScene = SceneLoader.FirstSceneName } }];

    protected override void OnWake() => Scenes.Load(StartScene);
}

/// <summary>Restarts the game without restarting the program. Going through this scene unloads everything of the old one.</summary>
internal sealed class RestartAppScene : Component
{
    [Address(SceneLoader.RestartAppScene)]
    private static SceneObject[] Scene() => [new("restart") { new RestartAppScene() }];

    protected override void OnWake() => SceneLoader.LoadFirstScene().Forget();
}
