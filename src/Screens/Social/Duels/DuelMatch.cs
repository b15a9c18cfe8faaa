using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.UI;

internal enum RemoteStatus
{
    /// <summary>No search is running: not yet, or not any more.</summary>
    Idle = 0,
    Matching = 1,

    /// <summary>The player has asked to leave, and the back end has not answered yet.</summary>
    CancelMatching = 2,

    /// <summary>The race server is ready, and the race begins.</summary>
    ConnectingToServer = 3,
}

/// <summary>One duel, from the search for a rival to its race.</summary>
/// <param name="mode"><see cref="RaceMode.PvPAnte"/> for a duel with stakes, <see cref="RaceMode.PvP"/> for one without.</param>
internal sealed class DuelMatch(RaceMode mode)
{
    private const string NoRival = "lbl_duel_norival";

    private readonly TaskCompletionSource _bettingOver = new(TaskCreationOptions.RunContinuationsAsynchronously),
        _cancelled = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Kept here, because it has to be known also while the player signs in again.</summary>
    private readonly string? _player = Services.User.Id;

    private PvpInitializedEvent? _found;
    private decimal _coins;
    private string _failureKey = NoRival;

    public RemoteStatus Status { get; private set; }

    /// <summary>From the last answer of the search, even if it found no rival.</summary>
    public string? CurrentMatchId { get; private set; }

    public DateTimeOffset StartedAt { get; } = GameLoop.Current.Time.GetUtcNow();

    /// <summary>Null during the search.</summary>
    public DuelRival? Rival { get; private set; }

    /// <summary>The track of the race; null until a rival was found.</summary>
    public RaceTrackBalance? Track => _found?.Balance?.Track;

    /// <summary>Whether the player has left the match.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>Whether the race begins, so that the screens of the search close.</summary>
    public bool IsRacing => Status == RemoteStatus.ConnectingToServer;

    /// <summary>Whether the screen may close without a loss. It is also hidden while its scene loads, before the search begins.</summary>
    public bool CanClose => Status == RemoteStatus.Idle || IsRacing;

    /// <summary>The state of the match after its latest events; null until a rival was found.</summary>
    public PvpState? State => _found is not null && Services.Server.Journal?.Aggregate?.State is { } state && state.MatchId == _found.MatchId ? state : null;

    /// <summary>The number of entry stakes that were paid back to the player: their own if the duel was cancelled, both if the rival has left.</summary>
    public decimal RefundedStakes => _found is not null && Services.User.GameContext is { GameBalance.Stakes.EntryStake.Amount: > 0 and var stake } ? (Coins - _coins) / stake : 0;

    private static decimal Coins => Services.User.Game.Inventory.GetAmount(Services.User.Game.GameBalance.ItemMapping.SoftCurrencyItem);

    /// <returns>
    /// Localization key of the reason why there is no race, empty if the player is already told about the connection or another device; null
    /// if there is a race, or if the player has left.
    /// </returns>
    public async Task<string?> RunRemoteRace()
    {
        Status = RemoteStatus.Matching;
        try
        {
            if (await StartMatching())
            {
                _failureKey = "lbl_duel_failed";
                var race = WaitServerAndStartRace();
                if (await Task.WhenAny(race, _cancelled.Task) == race && await race) return null;
            }
        }
        catch (Exception e)
        {
            Log.Error(e);
            if (e.IsReported()) _failureKey = "";
        }
        UnfinishedDuel.End();
        return HasLeft || (Status == RemoteStatus.CancelMatching && _found is null) ? null : Services.Server.IsTakenOver ? "" : _failureKey;
    }

    /// <summary>Called every frame: notices that the betting is over, or that the duel was cancelled.</summary>
    public void Poll()
    {
        if (State is not { } state) return;
        if (!string.IsNullOrEmpty(state.ErrorMessage)) _cancelled.TrySetResult();
        if (mode != RaceMode.PvPAnte || state is { StakesPod: null or { Finished: true } } or { Ip.Length: > 0 }) _bettingOver.TrySetResult(); // the event of the last bet may come after the server's
    }

    /// <summary>Cancels the search; once a rival was found, gives up the duel.</summary>
    /// <returns>False if it is too late, because the race begins.</returns>
    public async Task<bool> Leave()
    {
        if (HasLeft) return true;
        var before = Status;
        Status = RemoteStatus.CancelMatching;
        var cancelling = Services.Server.CancelMatching(_player!, isSearching: Rival is null, _found?.SearchNumber).TryExecute();
        // The call may have to wait behind others; a player who is only searching does not need its answer.
        if (_found is null || (await cancelling).Result is { Success: true }) StopMatching();
        else if (Status == RemoteStatus.CancelMatching) // the race may have begun meanwhile
        {
            Status = before;
            UI.Screens.ReportChange();
        }
        return HasLeft;
    }

    private void StopMatching()
    {
        Log.Debug($"Stop matching {CurrentMatchId}");
        (Status, HasLeft) = (RemoteStatus.Idle, true);
        UnfinishedDuel.End();
    }

    /// <summary>Returns the back end's name for the kind of duel.</summary>
    private static string GetMatchmakingModeByRaceMode(RaceMode mode) => mode == RaceMode.PvPAnte ? "stakes" : "standard";

    /// <summary>Searches among other players first, then among the computer-driven drivers of the city.</summary>
    private async Task<bool> StartMatching()
    {
        var player = Services.User.Game;
        var found = await StartMatchingInternal(player.CurrentCar!.Id, isBotRace: false);
        if (found.ErrorMessage == PvpInitializedEvent.LastDuelRuns) _failureKey = "lbl_duel_notover";
        if (!found.Success) return false;
        if (HasLeft)
        {
            await Services.Server.CancelMatching(player.PlayerId, isSearching: true, found.SearchNumber); // or the rival would wait in vain
            return false;
        }
        await OnMatched(found);
        return true;
    }

    private async Task OnMatched(PvpInitializedEvent found)
    {
        (_found, _coins) = (found, Coins);
        if (mode == RaceMode.PvPAnte) UnfinishedDuel.Begin(); // from the betting on, closing the game costs the stake
        var playerId = Services.User.Game.PlayerId;
        if (found.MatchedPlayerIds?.FirstOrDefault(other => other.PlayerId != playerId) is { } rival) Rival = await DuelRival.Load(rival);
        UI.Screens.ReportChange();
    }

    private async Task<PvpInitializedEvent> StartMatchingInternal(string carId, bool isBotRace)
    {
        var found = await Services.Server.StartMatching(Services.User.Game.PlayerId, carId, GetMatchmakingModeByRaceMode(mode), isBotRace);
        CurrentMatchId = found.MatchId;
        // A player who continues on another device no longer searches here.
        return found.Success || isBotRace || Status != RemoteStatus.Matching || Services.Server.IsTakenOver ? found : await StartMatchingInternal(carId, isBotRace: true);
    }

    /// <summary>Waits for the race server and starts the race. The timeout for the server begins after the betting, not with the match.</summary>
    private async Task<bool> WaitServerAndStartRace()
    {
        await _bettingOver.Task;
        var address = await Services.Server.WaitForServerToStart(_found!.MatchId!);
        if (HasLeft || string.IsNullOrEmpty(address.Ip)) return false;
        Status = RemoteStatus.ConnectingToServer;
        return await Services.Races.RunDuel(_found, address);
    }
}
