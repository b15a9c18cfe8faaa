using QVX.Cloud.Shared.Data;
using QVX.Race;
using Vantra;

namespace QVX.Tools;

/// <summary>Whole races that drive themselves, to look at their film: <c>./picture Gallery/Film/Burnout --at 2,8,14,22</c>.</summary>
internal static class FilmPages
{
    [Address("Gallery/Film/Even")] private static SceneObject[] Even() => Race("kettra_boxen", "kettra_boxen");
    [Address("Gallery/Film/Lost")] private static SceneObject[] Lost() => Race("kettra_boxen", "velletto_sparra");
    [Address("Gallery/Film/Alone")] private static SceneObject[] Alone() => Race("kettra_boxen", null);
    [Address("Gallery/Film/Burnout")] private static SceneObject[] Burnout() => Race("velletto_sparra", "tessik_nimbo", hasBurnout: true);
    [Address("Gallery/Film/BurnoutFront")] private static SceneObject[] BurnoutFront() => Race("kettra_boxen", "pomlo_tik", hasBurnout: true);
    [Address("Gallery/Film/Mile")] private static SceneObject[] Mile() => Race("velletto_sparra", "tessik_nimbo", distance: Distance.Distance1);
    [Address("Gallery/Film/Night")] private static SceneObject[] Night() => Race("velletto_sparra", "tessik_nimbo");
    [Address("Gallery/Film/DryNight")] private static SceneObject[] DryNight() => Race("velletto_sparra", "tessik_nimbo", surface: Surface.ASPHALT);
    [Address("Gallery/Film/Evening")] private static SceneObject[] Evening() => Race("velletto_sparra", "tessik_nimbo", "RaceDownTownDay", Surface.ASPHALT);
    [Address("Gallery/Film/WetEvening")] private static SceneObject[] WetEvening() => Race("kettra_boxen", "pomlo_tik", "RaceDownTownDay");
    [Address("Gallery/Film/Morning")] private static SceneObject[] Morning() => Race("velletto_sparra", "tessik_nimbo", "RaceDownTownMorning", Surface.ASPHALT);
    [Address("Gallery/Film/RainyMorning")] private static SceneObject[] RainyMorning() => Race("velletto_sparra", "tessik_nimbo", "RaceDownTownMorning");

    private static SceneObject[] Race(
        string car, string? rival, string scene = "RaceDragStripV2Night", Surface surface = Surface.WET_ASPHALT, bool hasBurnout = false, Distance distance = Distance.Distance14)
    {
        RaceSettings race = new()
        {
            OwnerCar = car, OpponentCar = rival, HasBurnout = hasBurnout, RaceDistance = distance, RaceSurface = surface, IsAccelerometerSlider = false,
            PlayerUpgrades = QuickRace.NitroOf(car), OpponentUpgrades = rival is null ? RaceCarUpgradeParams.Empty : QuickRace.NitroOf(rival),
        };
        return [new("page") { new OpensRace { Race = race, Scene = scene } }];
    }

    /// <summary>Loads the race's own scene, because the time of day and the weather belong to it.</summary>
    private sealed class OpensRace : Component
    {
        [Authored] public required RaceSettings Race { get; init; }
        [Authored] public required string Scene { get; init; }

        protected override void OnStart()
        {
            RaceDependencies.Current.NextRace = Race;
            Scenes.Load(Scene);
            Scenes.Active.Add(new SceneObject("driver") { new FilmDriver() });
        }
    }

    private sealed class FilmDriver : Component
    {
        private const double IntroSeconds = 4.5;

        private readonly ScriptedDriver _driver = new();

        protected override void Update()
        {
            if (DragRace.Current is { IsSetUp: true } race) _driver.Drive(race, GameTime.UnscaledDelta, IntroSeconds);
        }
    }
}
