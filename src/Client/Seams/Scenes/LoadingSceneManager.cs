using Vantra;

namespace QVX;

/// <summary>Loads one scene after another. Only <see cref="SceneLoader"/> calls it.</summary>
public static class LoadingSceneManager
{
    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        public string SceneName { get; set; } = "";
        public int Loads { get; set; }
    }

    /// <summary>Whether a scene is being loaded.</summary>
    public static bool LoadingInProgress => State.Loads > 0;

    /// <summary>Whether a scene exists and is not the active one. Additive scenes, and one reset by <see cref="ResetLoadedScene"/>, may be active.</summary>
    public static bool CanLoad(string sceneName)
    {
        if (sceneName == State.SceneName && sceneName == Scenes.Active.Name && !SceneLoader.AdditiveScenes.Contains(sceneName)) return false;
        if (ResourcesUtility.HasScene(sceneName)) return true;
        Log.Error($"Can't find and load scene: {sceneName}!");
        return false;
    }

    /// <summary>Allows the active scene to be loaded again, for restarting a race.</summary>
    public static void ResetLoadedScene() => State.SceneName = "";

    internal static async Task<bool> Load(string sceneName, bool additive)
    {
        State.Loads++;
        try
        {
            return additive ? await Scenes.LoadAsync(sceneName, inAddition: true) : await Replace(sceneName);
        }
        finally
        {
            State.Loads--;
        }
    }

    private static async Task<bool> Replace(string sceneName)
    {
        MemoryCleaner.CleanMemory();
        if (!await Scenes.LoadAsync(sceneName)) return false;
        if (Scenes.Active.Name == sceneName) State.SceneName = sceneName;
        return true;
    }
}
