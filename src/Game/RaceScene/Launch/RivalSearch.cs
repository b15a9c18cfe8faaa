using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Logger;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Race;

/// <summary>Finds a rival somewhere else, and the server for the two.</summary>
internal sealed class RivalSearch : IRivalSearch
{
    private RemoteServerDragRaceProvider? _provider;

    public event Action<string>? OnStartMatching;
    public event Action<PvpInitializedEvent, string, float>? OnMatchingSuccess;

    public RemoteStatus Status => _provider?.Status ?? RemoteStatus.Idle;

    public Task<bool> TryCancelMatching() => _provider?.TryCancelMatching() ?? Task.FromResult(true);

    public static string GetMatchmakingModeByRaceMode(RaceMode mode) => mode == RaceMode.PvPAnte ? "stakes" : "standard";

    /// <summary>Completes the race's settings with the rival and the track.</summary>
    /// <returns>None when there is no race.</returns>
    public async Task<(RemoteServerDragRaceProvider Provider, RaceTrackBalance Track)?> Find(RaceSettings race)
    {
        var player = Services.Player;
        var provider = _provider = RemoteServerDragRaceProvider.JoinToServerByLobby(player.Id!);
        var (mode, begin) = (GetMatchmakingModeByRaceMode(race.RaceBalance!.Mode), GameTime.UnscaledNow);
        OnStartMatching?.Invoke(mode);
        var match = await provider.StartMatching(player.CurrentCar!.Id, mode);
        OnMatchingSuccess?.Invoke(match, mode, (float)(GameTime.UnscaledNow - begin));
        if (!match.Success) return null;
        SetRival(race, match);

        var server = await WaitForServer(provider, match.MatchId!);
        var track = server.Ip is { Length: > 0 }
            ? Services.User.JournalRegistry.GetRegistered<PvpAggregate>(PvpAggregate.GetAddress(match.MatchId)).Aggregate?.State?.Balance?.Track
            : null;
        if (track is not null) return (provider, track);
        Log.Debug($"No race: server {server.Ip}:{server.Port}, match {match.MatchId}, track {track?.Name}");
        provider.Stop();
        return null;
    }

    /// <summary>
    /// For stakes the betting comes first; only then the time runs in which the server has to come. Nobody waits for the server
    /// of a duel that is off.
    /// </summary>
    private static async Task<PvpServerStartedEvent> WaitForServer(RemoteServerDragRaceProvider provider, string matchId)
    {
        var duel = Services.User.JournalRegistry.GetRegistered<PvpAggregate>(PvpAggregate.GetAddress(matchId)).Aggregate!.State!;
        await Wait.Until(() => IsOff() || duel.StakesPod is null or { Finished: true });
        if (!IsOff())
        {
            var started = provider.WaitForServerToStart();
            await Wait.Until(() => IsOff() || started.IsCompleted);
            if (started.IsCompleted) return await started;
            started.TryExecute().Forget();
        }
        if (provider.Status != RemoteStatus.Idle) provider.StopMatching(duel.ErrorMessage);
        return PvpServerStartedEvent.Empty;

        bool IsOff() => provider.Status == RemoteStatus.Idle || !string.IsNullOrEmpty(duel.ErrorMessage);
    }

    private static void SetRival(RaceSettings race, PvpInitializedEvent match)
    {
        var rival = match.MatchedPlayerIds?.FirstOrDefault(static found => found.PlayerId != Services.Player.Id);
        race.OpponentName = rival?.PlayerName ?? "Bot";
        if (rival is null) return;
        race.OpponentCar = Array.Find(Services.Player.Context!.GameBalance.Cars, car => car.Id == rival.ExternalCarId)?.AssetName;
        (race.OpponentEloRating, race.OpponentGearscore) = (rival.EloRating, rival.GearScore);
    }
}
