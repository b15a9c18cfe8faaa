using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

internal enum RemoteStatus
{
    /// <summary>Nobody is looked for: not yet, or not any more.</summary>
    Idle = 0,
    Matching = 1,

    /// <summary>The player wants to leave, and the back end has not answered.</summary>
    CancelMatching = 2,

    /// <summary>The way to the line is open.</summary>
    ConnectingToServer = 3,
}

/// <summary>One duel, from the search for a rival to its race.</summary>
/// <param name="mode">With stakes or without.</param>
internal sealed class DuelMatch(RaceMode mode)
{
    private const string NoRival = "lbl_duel_norival";

    private readonly TaskCompletionSource _bets = new(TaskCreationOptions.RunContinuationsAsynchronously),
        _calledOff = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Known also while he signs in anew.</summary>
    private readonly string? _player = Services.User.Id;

    private PvpInitializedEvent? _found;
    private decimal _coins;
    private string _obstacle = NoRival;

    public RemoteStatus Status { get; private set; }

    /// <summary>Of the last answer, also of one that brought nobody.</summary>
    public string? CurrentMatchId { get; private set; }

    public DateTimeOffset Begun { get; } = GameLoop.Current.Time.GetUtcNow();

    /// <summary>Null while one is looked for.</summary>
    public DuelRival? Rival { get; private set; }

    /// <summary>The player is no longer part of it.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>The screens of the search give way.</summary>
    public bool IsRacing => Status == RemoteStatus.ConnectingToServer;

    /// <summary>Nothing would be lost. The screen is hidden, too, while its scene is loaded, before the search begins.</summary>
    public bool GivesWay => Status == RemoteStatus.Idle || IsRacing;

    /// <summary>As its events have left it; null before somebody was found.</summary>
    public PvpState? State => _found is not null && Services.Server.Journal?.Aggregate?.State is { } state && state.MatchId == _found.MatchId ? state : null;

    /// <summary>Entry stakes that have come since both paid theirs: his own when the duel was called off, both when the rival has left it.</summary>
    public decimal StakesBack => _found is not null && Services.User.GameContext is { GameBalance.Stakes.EntryStake.Amount: > 0 and var stake } ? (Coins - _coins) / stake : 0;

    private static decimal Coins => Services.User.Game.Inventory.GetAmount(Services.User.Game.GameBalance.ItemMapping.SoftCurrencyItem);

    /// <returns>Why there is no race, as a key; null when there is one, or the player has left.</returns>
    public async Task<string?> RunRemoteRace()
    {
        Status = RemoteStatus.Matching;
        try
        {
            if (await StartMatching())
            {
                _obstacle = "lbl_duel_failed";
                var race = WaitServerAndStartRace();
                if (await Task.WhenAny(race, _calledOff.Task) == race && await race) return null;
            }
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        OpenDuel.End();
        return HasLeft || (Status == RemoteStatus.CancelMatching && _found is null) ? null : _obstacle;
    }

    /// <summary>Every frame: hears that the betting is over, or the duel off.</summary>
    public void Follow()
    {
        if (State is not { } state) return;
        if (!string.IsNullOrEmpty(state.ErrorMessage)) _calledOff.TrySetResult();
        if (mode != RaceMode.PvPAnte || state is { StakesPod: null or { Finished: true } } or { Ip.Length: > 0 }) _bets.TrySetResult(); // the last bet's news may come behind that of the server
    }

    /// <summary>Ends the search; later it means to give up.</summary>
    /// <returns>False when it is too late: the race begins.</returns>
    public async Task<bool> Leave()
    {
        if (HasLeft) return true;
        var before = Status;
        Status = RemoteStatus.CancelMatching;
        var cancelling = Services.Server.CancelMatching(_player!, isSearching: _obstacle == NoRival).TryExecute();
        // The call waits for its turn behind others; whoever only searches need not.
        if (_found is null || (await cancelling).Result is { Success: true }) StopMatching();
        else if (Status == RemoteStatus.CancelMatching) Status = before; // the race may have begun meanwhile
        return HasLeft;
    }

    private void StopMatching()
    {
        Log.Debug($"Stop matching {CurrentMatchId}");
        (Status, HasLeft) = (RemoteStatus.Idle, true);
        OpenDuel.End();
    }

    /// <summary>As the back end calls what is searched for.</summary>
    private static string GetMatchmakingModeByRaceMode(RaceMode mode) => mode == RaceMode.PvPAnte ? "stakes" : "standard";

    /// <summary>Among people first, then among the drivers of the city.</summary>
    private async Task<bool> StartMatching()
    {
        var player = Services.User.Game;
        var found = await StartMatchingInternal(player.CurrentCar!.Id, isBotRace: false);
        if (found.ErrorMessage == PvpInitializedEvent.LastDuelRuns) _obstacle = "lbl_duel_notover";
        if (!found.Success) return false;
        if (HasLeft)
        {
            await Services.Server.CancelMatching(player.PlayerId, isSearching: true); // the rival does not wait in vain
            return false;
        }
        await OnMatched(found);
        return true;
    }

    private async Task OnMatched(PvpInitializedEvent found)
    {
        (_found, _coins) = (found, Coins);
        if (mode == RaceMode.PvPAnte) OpenDuel.Begin(); // also while the bets are made, closing the game costs the stake
        var playerId = Services.User.Game.PlayerId;
        if (found.MatchedPlayerIds?.FirstOrDefault(other => other.PlayerId != playerId) is { } rival) Rival = await DuelRival.Load(rival);
        UI.Screens.ReportChange();
    }

    private async Task<PvpInitializedEvent> StartMatchingInternal(string carId, bool isBotRace)
    {
        var found = await Services.Server.StartMatching(Services.User.Game.PlayerId, carId, GetMatchmakingModeByRaceMode(mode), isBotRace);
        CurrentMatchId = found.MatchId;
        // Whoever goes on at another machine does not search here any more.
        return found.Success || isBotRace || Status != RemoteStatus.Matching || Services.Server.IsTakenOver ? found : await StartMatchingInternal(carId, isBotRace: true);
    }

    /// <summary>The limit for the race server begins with the end of the betting, not with the match.</summary>
    private async Task<bool> WaitServerAndStartRace()
    {
        await _bets.Task;
        var address = await Services.Server.WaitForServerToStart(_found!.MatchId!);
        if (HasLeft || string.IsNullOrEmpty(address.Ip)) return false;
        Status = RemoteStatus.ConnectingToServer;
        return await Services.Races.RunDuel(_found, address);
    }
}
