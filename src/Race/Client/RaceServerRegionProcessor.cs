using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace Q2X.RaceServer;

/// <summary>The regions in which races can be hosted, and the region that the player selects.</summary>
/// <param name="fetchRegions">Requests the regions from the back end, which may return none.</param>
/// <param name="getPlayerAddress">The address of the player's <see cref="GameAggregate"/>.</param>
public sealed class RaceServerRegionProcessor(Func<Task<string[]?>> fetchRegions, Func<string?> getPlayerAddress, ICommandsExecutor executor)
{
    private string[]? _availableRegions;

    /// <summary>Returns the regions. They are requested once per run, and again only if there was no answer.</summary>
    public async Task<string[]?> GetAvailableRegions() => _availableRegions ??= await fetchRegions();

    public async Task SetRaceServerRegion(string region)
    {
        Log.Debug($"RaceServer: Region selected: {region}");
        await executor.Execute(new AggregateCommandEnvelop(getPlayerAddress(), new SetRaceServerRegionCommand(region)), CancellationToken.None);
        Log.Debug($"RaceServer: Set region: {region}");
    }
}
