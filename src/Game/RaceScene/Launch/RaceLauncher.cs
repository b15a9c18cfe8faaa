using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.UI;
using SerializationData.Balance.Impl.Campaign;
using SharedClient;
using Vantra;

namespace QVX.Race;

/// <summary>
/// The way from the menus into a race: settles what is raced, has the back end grant it, and loads the scene. What is pressed
/// twice starts once.
/// </summary>
internal sealed class RaceLauncher : IRaceStarter
{
    private const string DefaultScene = "RaceDownTownDay";

    private bool _isStarting;

    [BeforeFirstWake]
    private static void Offer() => Services.Set<IRaceStarter>(new RaceLauncher());

    public Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace) => Once(async () =>
    {
        var race = RaceOrders.Create(mode);
        Services.RaceEvents.TellJoined(race);
        return await (campaignRace is null ? RunLocalRace(race, () => RaceOrders.CreatePractice(race)) : RunCampaignRace(race, campaignRace));
    });

    public Task<bool> RunDivisionsRace(SubdivisionBalance subdivision) => Once(() =>
    {
        var race = RaceOrders.Create(Services.Balance.GetRaceByMode(RaceMode.Divisions));
        return RunLocalRace(race, () => RaceOrders.SetSubdivision(race, ClientDivisionsHelper.GetActiveSubdivision(Services.User.CurrentCarBalance?.CarClass) ?? subdivision));
    });

    public Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart) => Once(() =>
    {
        var race = RaceOrders.Create(mode);
        race.HasBurnout = hasBurnout;
        race.RaceDistance = distance;
        race.RaceSurface = surface;
        race.IsManualStart = isManualStart;
        race.PlayerUpgrades = RaceCarUpgradeParams.CreateForTuningTest(Services.User.CurrentCar!.State);
        return LaunchFree(race, DefaultScene);
    });

    public Task<bool> RunFreeRace(RaceSettings race, string scene) => Once(() =>
    {
        race.IsAccelerometerSlider = Services.Settings.IsThrottleSwitchSlide;
        return LaunchFree(race, scene);
    });

    public Task<bool> RunDuel(PvpInitializedEvent match, PvpServerStartedEvent server) => Once(async () =>
    {
        var balance = Services.Balance;
        var race = RaceOrders.Create(balance.GetRaceByMode(match.StakesPod is null ? RaceMode.PvP : RaceMode.PvPAnte));
        var track = match.Balance?.Track ?? throw new InvalidDataException($"The duel {match.MatchId} has no track.");
        RaceOrders.SetRival(race, match);
        race.RaceDistance = track.Distance;
        Services.RaceEvents.TellJoined(race);
        await LoadingScreen.Open();
        return await LoadingScene(race, "", track.SceneName, RemoteServerDragRaceProvider.JoinToRemoteServer(Services.User.Id!, server));
    });

    private async Task<bool> Once(Func<Task<bool>> launch)
    {
        if (_isStarting) return false;
        _isStarting = true;
        try
        {
            return await launch();
        }
        catch (Exception e)
        {
            Log.Error(e);
            await Return();
            return false;
        }
        finally
        {
            _isStarting = false;
        }
    }

    private static Task<bool> RunCampaignRace(RaceSettings race, CampaignRaceBalance campaignRace) =>
        RunLocalRace(race, () => RaceOrders.SetRival(race, campaignRace));

    /// <param name="choose">Asked when the race is granted: its id tells who drives, and in a division also what.</param>
    private static async Task<bool> RunLocalRace(RaceSettings race, Func<RaceEssentials> choose)
    {
        if (RaceObstacles.TellFirst(race.RaceBalance!)) return false;
        await LoadingScreen.Open();
        var answer = await Services.Server.StartRace(race.RaceBalance!.Name, race.RaceBalance.Mode);
        if (answer is { Success: true, RaceId: { } id })
        {
            race.UpgradesRandomSeed = RaceRival.GetSeed(id);
            var (rival, upgrades, distance, scene, surface) = choose();
            (race.OpponentCar, race.OpponentUpgrades, race.RaceDistance, race.RaceSurface) = (rival.AssetName, upgrades, distance, surface);
            return await LoadingScene(race, id, scene);
        }
        await Return();
        return false;
    }

    /// <summary>Nobody pays for such a race, and nobody settles it.</summary>
    private static async Task<bool> LaunchFree(RaceSettings race, string scene)
    {
        Services.RaceEvents.TellJoined(race);
        await LoadingScreen.Open();
        return await LoadingScene(race, "", scene);
    }

    private static async Task<bool> LoadingScene(RaceSettings race, string raceId, string scene, RemoteServerDragRaceProvider? remote = null)
    {
        var neighbours = RaceNeighbours.Current;
        neighbours.NextServer = remote;
        MuteCarSounds();
        var launched = new LaunchedRace(race, raceId, scene).Begin();
        (neighbours.NextRace, neighbours.NextExit) = (race, launched);
        LoadingSceneManager.ResetLoadedScene();
        if (await SceneLoader.Load(scene, unloadScreens: true, autoCloseLoadingScreen: false))
        {
            Services.RaceEvents.TellStarted(raceId, scene, race);
            return true;
        }
        (neighbours.NextRace, neighbours.NextExit, neighbours.NextServer) = (null, null, null);
        remote?.Stop();
        launched.End();
        await Return();
        return false;
    }

    /// <summary>Of the race that gives way to the next.</summary>
    private static void MuteCarSounds()
    {
        foreach (var car in DragRace.Current?.DragRaceProvider.Cars ?? []) car.Sound?.MuteSoundsImmediately();
    }

    /// <summary>To the screen from which the race was to begin, or home when it is gone already.</summary>
    private static async Task Return()
    {
        Preloader.Close();
        if (Screens.Count == 0) await Services.Ways.CleanAndGoToGarage();
        InfoPopup.Open("lbl_race_failed");
    }
}
