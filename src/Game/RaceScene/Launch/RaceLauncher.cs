using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.UI;
using SerializationData.Balance.Impl.Campaign;
using SharedClient;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Starts races from the menus: puts their settings together, asks the back end for the race, and loads the scene. While one race is
/// starting, further starts are ignored.
/// </summary>
internal sealed class RaceLauncher : IRaceStarter
{
    private const string DefaultScene = "RaceDownTownDay";

    /// <summary>The last race that the back end settles by this game's report.</summary>
    private LaunchedRace? _reported;

    public bool IsStarting { get; private set; }

    [BeforeFirstWake]
    private static void Offer() => Services.Set<IRaceStarter>(new RaceLauncher());

    public Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace) => StartOnce(async () =>
    {
        var race = RaceSettingsFactory.Create(mode);
        Services.RaceEvents.RaiseRaceJoined(race);
        return await (campaignRace is null ? RunLocalRace(race, () => RaceSettingsFactory.CreatePractice(race)) : RunCampaignRace(race, campaignRace));
    });

    public Task<bool> RunDivisionsRace(SubdivisionBalance subdivision) => StartOnce(() =>
    {
        var race = RaceSettingsFactory.Create(Services.Balance.GetRaceByMode(RaceMode.Divisions));
        return RunLocalRace(race, () => RaceSettingsFactory.SetSubdivision(race, ClientDivisionsHelper.GetActiveSubdivision(Services.User.CurrentCarBalance?.CarClass) ?? subdivision));
    });

    public Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart) => StartOnce(() =>
    {
        var race = RaceSettingsFactory.Create(mode);
        race.HasBurnout = hasBurnout;
        race.RaceDistance = distance;
        race.RaceSurface = surface;
        race.IsManualStart = isManualStart;
        race.PlayerUpgrades = RaceCarUpgradeParams.CreateForTuningTest(Services.User.CurrentCar!.State);
        return LaunchFree(race, DefaultScene);
    });

    public Task<bool> RunFreeRace(RaceSettings race, string scene) => StartOnce(() =>
    {
        race.IsAccelerometerSlider = Services.Settings.IsThrottleSwitchSlide;
        return LaunchFree(race, scene);
    });

    public Task<bool> RunDuel(PvpInitializedEvent match, PvpServerStartedEvent server) => StartOnce(async () =>
    {
        var balance = Services.Balance;
        var race = RaceSettingsFactory.Create(balance.GetRaceByMode(match.StakesPod is null ? RaceMode.PvP : RaceMode.PvPAnte));
        var track = match.Balance?.Track ?? throw new InvalidDataException($"The duel {match.MatchId} has no track.");
        RaceSettingsFactory.SetRival(race, match);
        race.RaceDistance = track.Distance;
        Services.RaceEvents.RaiseRaceJoined(race);
        await LoadingScreen.Open();
        return await LoadingScene(race, "", track.SceneName, match.MatchId, RemoteServerDragRaceProvider.JoinToRemoteServer(Services.User.Id!, server));
    });

    private async Task<bool> StartOnce(Func<Task<bool>> launch)
    {
        if (IsStarting) return false;
        IsStarting = true;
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
            IsStarting = false;
        }
    }

    private Task<bool> RunCampaignRace(RaceSettings race, CampaignRaceBalance campaignRace) =>
        RunLocalRace(race, () => RaceSettingsFactory.SetRival(race, campaignRace), new StartCampaignRaceCommand(new CampaignRace(campaignRace)));

    /// <param name="choose">Chooses rival and track once the race is granted: its id is the seed for the driver and, in a division, also for the car.</param>
    /// <param name="select">Selects the race in the player's state. If it fails, the race must not start: its result would count for another one.</param>
    private async Task<bool> RunLocalRace(RaceSettings race, Func<RaceEssentials> choose, StartCampaignRaceCommand? select = null)
    {
        if (RaceStartChecks.ShowFirstProblem(race.RaceBalance!)) return false;
        await LoadingScreen.Open();
        if (_reported is not null) await _reported.AwaitReport();
        if (select is not null) await Services.User.Execute(select);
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

    /// <summary>Starts a race that costs nothing and is not settled by the back end.</summary>
    private async Task<bool> LaunchFree(RaceSettings race, string scene)
    {
        Services.RaceEvents.RaiseRaceJoined(race);
        await LoadingScreen.Open();
        return await LoadingScene(race, "", scene);
    }

    private async Task<bool> LoadingScene(RaceSettings race, string raceId, string scene, string? duelId = null, RemoteServerDragRaceProvider? remote = null)
    {
        var neighbours = RaceDependencies.Current;
        neighbours.NextServer = remote;
        MuteCarSounds();
        var launched = new LaunchedRace(race, raceId, scene, duelId).Begin();
        if (raceId.Length > 0) _reported = launched;
        (neighbours.NextRace, neighbours.NextExit) = (race, launched);
        LoadingSceneManager.ResetLoadedScene();
        if (await SceneLoader.Load(scene, unloadScreens: true, autoCloseLoadingScreen: false))
        {
            Services.RaceEvents.RaiseRaceStarted(raceId, scene, race);
            return true;
        }
        (neighbours.NextRace, neighbours.NextExit, neighbours.NextServer) = (null, null, null);
        remote?.Stop();
        launched.End();
        await Return();
        return false;
    }

    /// <summary>Silences the cars of the race that is being replaced.</summary>
    private static void MuteCarSounds()
    {
        foreach (var car in DragRace.Current?.DragRaceProvider.Cars ?? []) car.Sound?.MuteSoundsImmediately();
    }

    /// <summary>Returns to the screen from which the race was started, or home if that is already gone.</summary>
    private static async Task Return()
    {
        Preloader.Close();
        if (Screens.Count == 0) await Services.Navigator.CleanAndGoToGarage();
        InfoPopup.Open("lbl_race_failed");
    }
}
