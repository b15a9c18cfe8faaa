using Vantra;

namespace QVX.SceneInitializers;

/// <summary>The scene that the program begins with. It makes room at once.</summary>
internal sealed class Bootstrap : Component
{
    [Authored] public required string StartScene { get; init; }

    [Address("Bootstrap")]
    private static SceneObject[] Scene() => [new("bootstrap") { new Bootstrap { StartScene = SceneLoader.FirstSceneName } }];

    protected override void OnWake() => Scenes.Load(StartScene);
}

/// <summary>Leads back to the beginning without a new start of the program: nothing of the old scene is left then.</summary>
internal sealed class RestartAppScene : Component
{
    [Address(SceneLoader.RestartAppScene)]
    private static SceneObject[] Scene() => [new("restart") { new RestartAppScene() }];

    protected override void OnWake() => SceneLoader.LoadFirstScene().Forget();
}
