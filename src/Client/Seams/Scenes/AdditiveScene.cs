using Vantra;

namespace QVX;

/// <summary>
/// The root of a scene that stays loaded while other additive scenes are shown, so that returning to it takes no time:
/// <code>[Address("Garage")] static SceneObject[] Garage() => AdditiveScene.Of(walls, car, camera);</code>
/// </summary>
public sealed class AdditiveScene : Component
{
    private int _lightProbesStartIndex;

    /// <summary>Everything that is seen, heard or moved.</summary>
    [Authored] public required SceneObject Content { get; init; }

    /// <summary>The name of the scene that is shown; empty for none.</summary>
    public static string ActiveScene => State.Shown.Exists() ? State.Shown.Object.Scene!.Name : "";

    /// <summary>Whether everything that the shown scene loads in the background is there.</summary>
    public static bool IsComplete => !State.Shown.Exists() || State.Shown.Content.GetAllBelow<IBackgroundContent>().All(static part => part.IsComplete);

    /// <summary>Index of the shown scene's first light probe among those of all scenes.</summary>
    public static int CurrentStartIndexLightProbes => LightProbes.FirstOfScene;

    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        // Loading a single scene destroys all others, so entries that no longer exist count as not cached.
        public Dictionary<string, AdditiveScene> Cached { get; set; } = [];
        public AdditiveScene? Shown { get; set; }
    }

    public static SceneObject[] Of(params ReadOnlySpan<SceneObject> roots)
    {
        var content = new SceneObject("content");
        foreach (var root in roots) content.Add(root);
        return [new("scene") { new AdditiveScene { Content = content }, content }];
    }

    /// <returns>False when the scene cannot be loaded; the previous one is then shown again.</returns>
    public static async Task<bool> Load(string sceneName)
    {
        var state = State;
        if (!state.Cached.TryGetValue(sceneName, out var scene) || !scene.Exists())
        {
            var before = state.Shown;
            if (before.Exists()) before.Disable();
            var isFirst = !state.Cached.Values.Any(static cached => cached.Exists());
            var isLoaded = await LoadingSceneManager.Load(sceneName, additive: !isFirst);
            scene = isLoaded ? Find(sceneName) : null;
            if (!scene.Exists())
            {
                if (isLoaded) Log.Error($"The scene \"{sceneName}\" has no {nameof(AdditiveScene)} at its root.");
                if (state.Shown == before && before.Exists()) before.Enable();
                return false;
            }
            state.Cached[sceneName] = scene;
        }
        Activate(scene);
        return true;
    }

    /// <summary>Hides all additive scenes. They are unloaded with the next scene that is loaded on its own.</summary>
    public static void UnloadAll()
    {
        foreach (var scene in State.Cached.Values)
            if (scene.Exists()) scene.Disable();
        (State.Cached, State.Shown) = ([], null);
    }

    public void Enable()
    {
        LightProbes.FirstOfScene = _lightProbesStartIndex;
        Content.SetActive(true);
    }

    public void Disable() => Content.SetActive(false);

    protected override void OnWake() => _lightProbesStartIndex = LightProbes.Baked.Length; // the scene adds its own when it starts

    private static AdditiveScene? Find(string sceneName) =>
        Scenes.Loaded.Last(loaded => loaded.Name == sceneName).Roots.Select(static root => root.Get<AdditiveScene>()).FirstOrDefault(static found => found is not null);

    private static void Activate(AdditiveScene scene)
    {
        foreach (var cached in State.Cached.Values)
            if (cached != scene && cached.Exists()) cached.Disable();
        scene.Enable();
        State.Shown = scene;
    }
}
