using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>The betting before a duel: both players take turns until one calls, passes or runs out of time.</summary>
/// <param name="purse">The amount of each currency that both players can pay.</param>
internal sealed class Betting(string first, string second, ItemArray purse, ItemAmount entryStake, DateTime now)
{
    private const int LastRaise = 8;

    public static readonly TimeSpan TurnTime = TimeSpan.FromSeconds(25);

    /// <summary>Extra time for a stake that is still on its way.</summary>
    private static readonly TimeSpan Grace = TimeSpan.FromSeconds(2);

    private readonly string _first = first;
    private ItemAmount _bank = ItemAmount.None;
    private ItemAmount _pending = ItemAmount.None;

    public string Turn { get; private set; } = first;
    public int Number { get; private set; }
    public DateTime End { get; private set; } = now + TurnTime;
    public bool IsFinished { get; private set; }
    public ItemAmount Bank => _bank;
    public ItemAmount Pending => _pending;

    public bool IsTurnExpired(DateTime now) => !IsFinished && now > End + Grace;

    public bool HasBet(string player) => Number > (player == _first ? 0 : 1);

    /// <summary>Returns the highest stake allowed now, including the pending one.</summary>
    public decimal GetLimit(ItemAmount stake) => purse.GetAmount(stake.Item) - (_bank.Item == stake.Item ? _bank.Amount / 2 : 0);

    /// <returns>Why the stake is refused; null if it is valid.</returns>
    public string? FindRefusalReason(ItemAmount stake)
    {
        if (stake.Amount == 0) return null;
        if (stake.Item is null || stake.Amount < 0 || stake.Amount != decimal.Truncate(stake.Amount)) return "A stake must be a whole, positive amount of an item.";
        if (!purse.Contains(stake.Item) || _bank.Item is { } used && used != stake.Item || _pending.Item is { } asked && asked != stake.Item) return "The stake is in another currency than the others.";
        return stake.Amount <= GetLimit(stake) ? null : "One of the players cannot pay this stake.";
    }

    public void Stake(ItemAmount stake, DateTime now)
    {
        if (Number > LastRaise && stake.Amount > _pending.Amount) stake = _pending; // no further raises, so that the betting ends
        if (stake.Amount == 0 || stake.Amount < _pending.Amount)
        {
            IsFinished = true;
            return;
        }

        // The called stake goes into the bank twice, once for each player. Anything above it is a raise, and waits for the other player.
        if (_pending.Amount > 0) _bank = new ItemAmount(stake.Item, _bank.Amount + 2 * _pending.Amount);
        IsFinished = stake.Amount == _pending.Amount;
        _pending = IsFinished ? ItemAmount.None : new ItemAmount(stake.Item, stake.Amount - _pending.Amount);
        if (IsFinished) return;

        Number++;
        Turn = Turn == _first ? second : _first;
        End = now + TurnTime;
    }

    /// <param name="receiver">The player it is sent to. When the betting is finished, the turn is shown as theirs, or their client would keep waiting.</param>
    public MatchStakesPod Show(string receiver) => new()
    {
        CurrentlyConfirmedBank = _bank,
        PendingStake = _pending,
        Finished = IsFinished,
        EndOfTurn = End,
        PlayerIdTurn = IsFinished ? receiver : Turn,
        Turn = Number,
        // The screen subtracts half of the bank that it shows, which includes the entry stakes.
        MaxStakes = [.. purse.Select(amount => amount.Item == entryStake.Item ? amount.Add(entryStake.Amount) : amount)],
    };
}
