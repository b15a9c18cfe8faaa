using QVX.Race;
using Vantra;

namespace QVX.Tools;

/// <summary>Whole races that drive themselves, to look at their film: <c>./picture Gallery/Film/Burnout --at 2,8,14,22</c>.</summary>
internal static class FilmPages
{
    [Address("Gallery/Film/Even")] private static SceneObject[] Even() => Race("kettra_boxen", "kettra_boxen", hasBurnout: false);
    [Address("Gallery/Film/Lost")] private static SceneObject[] Lost() => Race("kettra_boxen", "velletto_sparra", hasBurnout: false);
    [Address("Gallery/Film/Burnout")] private static SceneObject[] Burnout() => Race("velletto_sparra", "kettra_boxen", hasBurnout: true);

    private static SceneObject[] Race(string car, string rival, bool hasBurnout)
    {
        RaceNeighbours.Current.NextRace = new()
        {
            OwnerCar = car, OpponentCar = rival, HasBurnout = hasBurnout, RaceDistance = Distance.Distance14, RaceSurface = Surface.WET_ASPHALT, IsAccelerometerSlider = false,
            PlayerUpgrades = QuickRace.NitroOf(car), OpponentUpgrades = QuickRace.NitroOf(rival),
        };
        return [.. (SceneObject[])Catalogue.Find("RaceDragStripV2Night")!.Make(), new("driver") { new FilmDriver() }];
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
