using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace Q2X.RaceServer;

/// <summary>The regions in which races can be hosted, and the player's choice of one.</summary>
/// <param name="fetchRegions">Asks the back end. It may name none.</param>
/// <param name="getPlayerAddress">The address of the player's <see cref="GameAggregate"/>.</param>
public sealed class RaceServerRegionProcessor(Func<Task<string[]?>> fetchRegions, Func<string?> getPlayerAddress, ICommandsExecutor executor)
{
    private string[]? _availableRegions;

    /// <summary>Asked for once in a run; again only while there was no answer.</summary>
    public async Task<string[]?> GetAvailableRegions() => _availableRegions ??= await fetchRegions();

    public async Task SetRaceServerRegion(string region)
    {
        Log.Debug($"RaceServer: Region selected: {region}");
        await executor.Execute(new AggregateCommandEnvelop(getPlayerAddress(), new SetRaceServerRegionCommand(region)), CancellationToken.None);
        Log.Debug($"RaceServer: Set region: {region}");
    }
}
