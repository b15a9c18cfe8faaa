using QVX.Race;

namespace QVX.GameServer.Services;

/// <summary>Creates the cars of a race when its first player arrives.</summary>
public interface IServerInitializer
{
    /// <summary>Runs in parallel to the race loop, which does not use the race until the task has completed.</summary>
    Task InitializeRace(RaceServerUpdater serverRace);
}
