using QVX.Race;

namespace QVX.GameServer.Services;

/// <summary>Creates the cars of a race when its first player arrives.</summary>
public interface IServerInitializer
{
    /// <summary>Runs beside the race loop, which leaves the race alone until the task has ended.</summary>
    Task InitializeRace(RaceServerUpdater serverRace);
}
