using Vantra;

namespace QVX;

/// <summary>Loads one scene after the other. Only <see cref="SceneLoader"/> asks it to.</summary>
public static class LoadingSceneManager
{
    private static Shared State => GameLoop.Current.Part<Shared>();

    private sealed class Shared
    {
        public string SceneName { get; set; } = "";
        public int Loads { get; set; }
    }

    /// <summary>A scene is on its way.</summary>
    public static bool LoadingInProgress => State.Loads > 0;

    /// <summary>A plain scene that is loaded comes again only after <see cref="ResetLoadedScene"/>; one that nobody offers never.</summary>
    public static bool CanLoad(string sceneName)
    {
        if (sceneName == State.SceneName && sceneName == Scenes.Active.Name && !SceneLoader.AdditiveScenes.Contains(sceneName)) return false;
        if (ResourcesUtility.HasScene(sceneName)) return true;
        Log.Error($"Can't find and load scene: {sceneName}!");
        return false;
    }

    /// <summary>For a race that is driven once more.</summary>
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
