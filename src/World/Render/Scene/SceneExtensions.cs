using Vantra;

namespace QVX;

public static class SceneExtensions
{
    public static string CurrentSceneName => Scenes.Active.Name;

    /// <summary>"RaceDownTownDay" is a scene of the location "DownTown".</summary>
    public static string CurrentRaceSceneName =>
        CurrentSceneName.Replace("Race", "").Replace("Work", "").Replace("Day", "").Replace("Night", "").Replace("Morning", "");
}
