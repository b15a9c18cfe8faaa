using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>One duel, from the search for a rival to its race.</summary>
internal sealed class DuelMatch(RaceMode mode)
{
    private static readonly TimeSpan RetryTime = TimeSpan.FromSeconds(0.5);

    private PvpInitializedEvent? _found;
    private Task<string?>? _end;

    public DateTimeOffset Begun { get; } = DateTimeOffset.UtcNow;

    /// <summary>Null while one is looked for.</summary>
    public DuelRival? Rival { get; private set; }

    /// <summary>The player is no longer part of it.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>As its events have left it; null before somebody was found.</summary>
    public PvpState? State => _found is not null && Services.Server.Journal?.Aggregate?.State is { } state && state.MatchId == _found.MatchId ? state : null;

    /// <summary>
    /// Nothing would be lost: the search has yet to begin, while its scene is loaded under a cover, or the race server runs.
    /// </summary>
    public bool GivesWay => _end is null || HasLeft || State is { Ip.Length: > 0 };

    /// <returns>Why there is no race, as a key; null when there is one, or the player has left.</returns>
    public Task<string?> Run() => _end = Search();

    /// <summary>Ends the search; later it means to give up.</summary>
    /// <returns>False when it is too late: the race begins.</returns>
    public async Task<bool> Leave()
    {
        if (HasLeft) return true;
        HasLeft = true;
        if (_end is null or { IsCompleted: true }) return true;
        while (!await Services.RivalSearch.TryCancelMatching())
        {
            if (_found is not null) return HasLeft = false;
            await Task.Delay(RetryTime); // it has not yet heard of the search, or it has just given up
        }
        await _end; // the next search begins after this one
        return true;
    }

    private async Task<string?> Search()
    {
        if (HasLeft) return null; // in the moment in which the screen came
        var search = Services.RivalSearch;
        search.OnMatchingSuccess += OnMatched;
        try
        {
            if (await Services.Races.RunRace(Services.Player.Context!.GameBalance.GetRaceByMode(mode))) return null;
        }
        finally
        {
            search.OnMatchingSuccess -= OnMatched;
        }
        return HasLeft ? null : _found is null ? "lbl_duel_norival" : "lbl_duel_failed";
    }

    private void OnMatched(PvpInitializedEvent match, string mode, float seconds)
    {
        if (match.Success) Meet(match).Forget();
    }

    private async Task Meet(PvpInitializedEvent match)
    {
        _found = match;
        if (match.MatchedPlayerIds?.FirstOrDefault(other => other.PlayerId != Services.Player.Context!.PlayerId) is { } rival) Rival = await DuelRival.Load(rival);
        Screens.ReportChange();
    }
}
