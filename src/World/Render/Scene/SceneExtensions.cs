using Vantra;

namespace QVX;

/// <summary>Scenes that the game asks for by their kind.</summary>
public enum SceneName { First = 0, Lobby = 1, Shop = 2, Garage = 3, AugmentedReality = 4, Customization = 5 }

public static class SceneExtensions
{
    private const string Race = "Race", Night = "Night";

    public static string CurrentSceneName => Scenes.Active.Name;

    /// <summary>"RaceDownTownDay" is a scene of the location "DownTown".</summary>
    public static string CurrentRaceSceneName =>
        CurrentSceneName.Replace(Race, "").Replace("Work", "").Replace("Day", "").Replace(Night, "").Replace("Morning", "");

    public static bool CurrentSceneIs(SceneName sceneName) => CurrentSceneName == sceneName.ToString();
    public static bool IsCurrentSceneStartsWith(string prefix) => CurrentSceneName.StartsWith(prefix, StringComparison.Ordinal);
    public static bool IsLobbyScene() => CurrentSceneIs(SceneName.Lobby);
    public static bool IsRaceScene() => IsCurrentSceneStartsWith(Race);
    public static bool IsRaceNight() => IsRaceScene() && CurrentSceneName.Contains(Night, StringComparison.Ordinal);
    public static bool IsAugmentedRealityScene() => CurrentSceneIs(SceneName.AugmentedReality);
}
