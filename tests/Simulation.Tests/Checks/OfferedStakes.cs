using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Game;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>
/// What the players have offered to stake in duels, from the calls that they sent. The other side stakes exactly as much, so a duel cannot
/// bring a player more than their own offers, and cannot cost more.
/// </summary>
internal sealed class OfferedStakes
{
    private readonly List<Offer> _offers = [];

    /// <summary>Must be called for each call of a player.</summary>
    public void Record(ReadOnlyMemory<byte> payload)
    {
        if (payload.Span.IndexOf("StartMatchMakingCall"u8) < 0 && payload.Span.IndexOf("PvpMakeStakeCommand"u8) < 0) return;
        var offer = Gains.ReadCall(payload) switch
        {
            StartMatchMakingCall search when search.MatchMakingMode!.Contains("stakes") => new Offer(search.PlayerDetails!.PlayerId!, null, search.SearchNumber, TestContent.Balance.Get<GameBalance>().Stakes!.EntryStake),
            PvpMakeStakeCommand bet => new Offer(bet.PlayerId!, bet.MatchId, bet.Turn!.Value, bet.DesiredStake),
            _ => null,
        };
        if (offer is null) return;
        // A retry. A player who was not told of their bet may bet something else in the same turn, and either may count.
        _offers.RemoveAll(other => (other.Profile, other.MatchId, other.Number, other.Stake.ItemName, other.Stake.Amount) == (offer.Profile, offer.MatchId, offer.Number, offer.Stake.ItemName, offer.Stake.Amount));
        _offers.Add(offer);
    }

    /// <summary>Returns what duels may have changed since the previous check.</summary>
    /// <param name="openMatch">A duel that is not settled yet. Its stakes are returned again the next time.</param>
    public Entry[] Take(string profile, string? openMatch)
    {
        var offers = _offers.FindAll(offer => offer.Profile == profile);
        var latestSearch = offers.FindLast(static offer => offer.MatchId is null); // its duel may not have begun yet
        _offers.RemoveAll(offer => offer.Profile == profile && offer != latestSearch && (offer.MatchId is null || offer.MatchId != openMatch));
        return Entry.Add(offers.Select(static offer => new Entry(offer.Stake.ItemName, -offer.Stake.Amount, offer.Stake.Amount)));
    }

    /// <param name="MatchId">Null for the entry stake, which is offered by looking for a duel.</param>
    /// <param name="Number">The search or the turn. The same for retries.</param>
    private sealed record Offer(string Profile, string? MatchId, long Number, ItemAmount Stake);
}
