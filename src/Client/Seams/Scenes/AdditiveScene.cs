using Vantra;

namespace QVX;

/// <summary>
/// The root of a scene that stays loaded while others of its kind are seen, so that the way back takes no time:
/// <code>[Address("Garage")] static SceneObject[] Garage() => AdditiveScene.Of(walls, car, camera);</code>
/// </summary>
public sealed class AdditiveScene : Component
{
    private int _lightProbesStartIndex;

    /// <summary>Everything that is seen, heard or moved.</summary>
    [Authored] public required SceneObject Content { get; init; }

    /// <summary>The one that is seen; empty for none.</summary>
    public static string ActiveScene => State.Shown.Exists() ? State.Shown.Object.Scene!.Name : "";

    /// <summary>Where the light probes of the seen one begin among those of all scenes.</summary>
    public static int CurrentStartIndexLightProbes => LightProbes.FirstOfScene;

    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        // A scene that replaces all others takes them along: what does not exist any more is not in the cache.
        public Dictionary<string, AdditiveScene> Cached { get; set; } = [];
        public AdditiveScene? Shown { get; set; }
    }

    public static SceneObject[] Of(params ReadOnlySpan<SceneObject> roots)
    {
        var content = new SceneObject("content");
        foreach (var root in roots) content.Add(root);
        return [new("scene") { new AdditiveScene { Content = content }, content }];
    }

    /// <returns>False, and the scene before is seen again, when it cannot be loaded.</returns>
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

    /// <summary>Hides them all. They go with the next scene that is loaded alone.</summary>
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
