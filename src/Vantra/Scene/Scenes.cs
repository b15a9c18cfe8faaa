namespace Vantra;

/// <summary>The loaded scenes of the game.</summary>
public static class Scenes
{
    /// <summary>The scene that was last loaded on its own; before the first load, an empty one without a name.</summary>
    public static Scene Active => State.Active;

    /// <summary>Holds roots that stay when another scene is loaded: <c>Scenes.Persistent.Add(music)</c>.</summary>
    public static Scene Persistent => State.Persistent;

    /// <summary>The active scene, those loaded in addition, and the persistent one.</summary>
    public static IReadOnlyList<Scene> Loaded => State.Loaded;

    /// <summary>Whether an asynchronous load is in progress.</summary>
    public static bool IsLoading => State.Running > 0;

    /// <summary>Returns the components in all loaded scenes, by type, base type or interface.</summary>
    public static IEnumerable<T> FindAll<T>(bool includeInactive = false) where T : class =>
        Loaded.SelectMany(scene => scene.Roots).SelectMany(root => root.GetAllBelow<T>(includeInactive));

    public static T? Find<T>(bool includeInactive = false) where T : class => FindAll<T>(includeInactive).FirstOrDefault();

    /// <summary>
    /// Loads a scene at once; its objects wake before the call returns. An unknown name, or a scene that cannot be built,
    /// is logged and changes nothing.
    /// </summary>
    /// <param name="inAddition">Whether the scenes that are loaded already stay.</param>
    /// <returns>Whether the scene was loaded.</returns>
    public static bool Load(string name, bool inAddition = false)
    {
        var state = State;
        state.LatestLoad++;
        if (Build(name) is not { } roots) return false;

        var scene = new Scene(name);
        if (!inAddition)
        {
            foreach (var old in state.Loaded.Where(old => old != state.Persistent).ToArray())
            {
                state.Loaded.Remove(old);
                old.Unload();
            }
            state.Active = scene;
        }
        state.Loaded.Add(scene);
        scene.Place(roots);
        if (!state.HadFirstWake)
        {
            state.HadFirstWake = true;
            foreach (var hook in Catalogue.BeforeFirstWake) GameLoop.Run(hook);
        }
        Scene.Wake(roots);
        return true;
    }

    /// <summary>Loads a scene in the next frame. Returns false when another load was started meanwhile.</summary>
    public static async Task<bool> LoadAsync(string name, bool inAddition = false)
    {
        var state = State;
        var number = ++state.LatestLoad;
        state.Running++;
        try
        {
            await Frame.Next();
            return number == state.LatestLoad && Load(name, inAddition);
        }
        finally
        {
            state.Running--;
        }
    }

    private static SceneObject[]? Build(string name)
    {
        if (Catalogue.Find(name) is not { IsScene: true } entry)
        {
            Log.Error($"There is no scene \"{name}\".");
            return null;
        }
        try
        {
            return (SceneObject[])entry.Make();
        }
        catch (Exception e)
        {
            Log.Error(e);
            return null;
        }
    }

    private static SceneState State => GameLoop.Current.Scenes;
}

internal sealed class SceneState
{
    public SceneState() => Loaded = [Active, Persistent];

    public Scene Active { get; set; } = new("");
    public Scene Persistent { get; } = new("kept");
    public List<Scene> Loaded { get; }
    public int LatestLoad { get; set; }
    public int Running { get; set; }
    public bool HadFirstWake { get; set; }
}
