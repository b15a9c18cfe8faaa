using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Race;

/// <summary>Starts races that need no back end: everything about them is settled.</summary>
internal sealed class FreeRaces : IRaceStarter
{
    [BeforeFirstWake]
    private static void Offer() => Services.Set<IRaceStarter>(new FreeRaces());

    public Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace) => Task.FromResult(false);
    public Task<bool> RunDivisionsRace(SubdivisionBalance subdivision) => Task.FromResult(false);
    public Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface) => Task.FromResult(false);

    public async Task<bool> RunFreeRace(RaceSettings race, string scene)
    {
        race.IsAccelerometerSlider = Services.Settings.IsThrottleSwitchSlide;
        var neighbours = RaceNeighbours.Current;
        neighbours.NextRace = race;
        if (await SceneLoader.LoadRace(scene)) return true;
        if (neighbours.NextRace == race) neighbours.NextRace = null;
        return false;
    }
}
