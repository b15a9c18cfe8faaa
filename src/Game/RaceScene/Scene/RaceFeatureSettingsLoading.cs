using Game.Debug;
using Vantra;

namespace QVX.Race;

public static class RaceFeatureSettingsLoading
{
    private const string AssetPath = "RaceFeatureSettings";
    private const string StartScene = "Start";

    extension(RaceFeatureSettings)
    {
        public static void Init() => Load();
    }

    [BeforeFirstWake]
    private static void Load()
    {
        if (!Assets.Exists(AssetPath) || Assets.Load<RaceFeatureSettings>(AssetPath) is not { } settings)
        {
            Log.Error("Can't find RaceFeatureSettings!");
            return;
        }
        RuntimeRaceSettings.Init(settings, IsForcedOffline());
    }

    /// <summary>Whether the game was started in a scene without a race server. A race's scene says itself which one it uses.</summary>
    private static bool IsForcedOffline()
    {
        if (SceneExtensions.CurrentSceneName == StartScene) return false;
        var race = Scenes.Active.Roots.Select(root => root.Get<DragRace>()).FirstOrDefault(race => race is not null);
        return race is null || race.Server == DragRace.TypeServer.Offline;
    }
}
