using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.Race;
using SerializationData.Balance.Impl.Campaign;

namespace QVX;

/// <summary>
/// The way from the menus into a race. Each call completes when the race's scene has been loaded, with false when there is no
/// race: the player then stands where he stood, and knows why.
/// </summary>
public interface IRaceStarter
{
    /// <param name="campaignRace">Only for races of the campaign: the one that the player has chosen last. The back end settles no other.</param>
    Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace = null);

    /// <summary>On the level that the player has when it is granted: the back end drives it again there.</summary>
    /// <param name="subdivision">For who has none, between the seasons.</param>
    Task<bool> RunDivisionsRace(SubdivisionBalance subdivision);

    /// <summary>The current car alone on the strip.</summary>
    Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart);

    /// <summary>A race with everything settled: a lesson.</summary>
    Task<bool> RunFreeRace(RaceSettings race, string scene) => Task.FromResult(false);

    /// <summary>A duel whose rival was found and whose race server runs.</summary>
    Task<bool> RunDuel(PvpInitializedEvent match, PvpServerStartedEvent server) => Task.FromResult(false);
}

/// <summary>Until races are there.</summary>
public sealed class NoRaces : IRaceStarter
{
    public Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace) => Task.FromResult(false);
    public Task<bool> RunDivisionsRace(SubdivisionBalance subdivision) => Task.FromResult(false);
    public Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart) => Task.FromResult(false);
}

public static partial class Services
{
    public static IRaceStarter Races => GetOrTwin<IRaceStarter, NoRaces>();
}
