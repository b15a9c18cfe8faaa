using Game.Debug;
using Vantra;

namespace QVX.Race;

public sealed partial class RaceFeatureSettings
{
    private const string AssetPath = "RaceFeatureSettings";
    private const string StartScene = "Start";

    [BeforeFirstWake]
    public static void Init()
    {
        if (!Assets.Exists(AssetPath) || Assets.Load<RaceFeatureSettings>(AssetPath) is not { } settings)
        {
            EngineLog.Error("Can't find RaceFeatureSettings!");
            return;
        }
        RuntimeRaceSettings.Init(settings, IsForcedOffline());
    }

    /// <summary>A developer who starts in a race's scene races as that scene says; elsewhere there is no server.</summary>
    private static bool IsForcedOffline()
    {
        if (Scenes.Active.Name == StartScene) return false;
        var race = Scenes.Active.Roots.Select(root => root.Get<DragRace>()).FirstOrDefault(race => race is not null);
        return race is null || race.Server == DragRace.TypeServer.Offline;
    }
}
