using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.Race;
using SerializationData.Balance.Impl.Campaign;

namespace QVX;

/// <summary>
/// Starts races from the menus. Each call completes when the race's scene has been loaded, or returns false when the race could not
/// start: the player then stays where they were and has been told why.
/// </summary>
public interface IRaceStarter
{
    /// <summary>Whether a race is starting. The loading screen covers the game until then, so messages must wait.</summary>
    bool IsStarting => false;

    /// <param name="campaignRace">For campaign races only. The player must have reached it, and must have selected a car of its class.</param>
    Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace = null);

    /// <summary>Starts a race in the subdivision that the player has when the race is granted, since the back end re-runs it there.</summary>
    /// <param name="subdivision">Used between the seasons, when the player has none.</param>
    Task<bool> RunDivisionsRace(SubdivisionBalance subdivision);

    /// <summary>Starts a race with the current car alone on the strip.</summary>
    Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart);

    /// <summary>Starts a race whose settings are complete, such as a lesson.</summary>
    Task<bool> RunFreeRace(RaceSettings race, string scene) => Task.FromResult(false);

    /// <summary>Starts a duel after an opponent was found and the race server is running.</summary>
    Task<bool> RunDuel(PvpInitializedEvent match, PvpServerStartedEvent server) => Task.FromResult(false);
}

/// <summary>Starts no races. The default until the real service is registered.</summary>
public sealed class NoRaces : IRaceStarter
{
    public Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace) => Task.FromResult(false);
    public Task<bool> RunDivisionsRace(SubdivisionBalance subdivision) => Task.FromResult(false);
    public Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart) => Task.FromResult(false);
}

public static partial class Services
{
    public static IRaceStarter Races => GetOrCreate<IRaceStarter, NoRaces>();
}
