using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.Tutorial;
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
        neighbours.Exit = new ToTitlePage(neighbours.Exit);
        if (await SceneLoader.LoadRace(scene)) return true;
        if (neighbours.NextRace == race) neighbours.NextRace = null;
        return false;
    }

    /// <summary>Whoever drives such a race comes from the start of the game, and goes on there.</summary>
    private sealed class ToTitlePage(IRaceExit before) : IRaceExit
    {
        public void ShowResult(DragRace race) => ShowOutcome(race.IsWin == true).Forget();

        public void Leave()
        {
            if (RaceNeighbours.Current.Exit != this) return; // on the way already
            RaceNeighbours.Current.Exit = before;
            GarageDeepLink.CleanAndGoToLogin(switchAccount: false).Forget();
        }

        private async Task ShowOutcome(bool isWin)
        {
            await Services.RaceEnd.ShowOutcome(isWin);
            await Services.Tutorial.RunStep(CustomTriggerId.TutorialFirstRace);
            Leave();
        }
    }
}
