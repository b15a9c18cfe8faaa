using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;
using Vantra;

namespace QVX;

/// <summary>
/// Simulates betting without an opponent, for developing screens about it. It is always the player's turn, and the
/// opponent matches every stake.
/// </summary>
/// <param name="maxHard">The most that can be staked in gems.</param>
/// <param name="maxSoft">The most that can be staked in coins.</param>
public sealed class PvpDuelsDataStub(ItemAmount maxHard, ItemAmount maxSoft) : IPvpDuelsData
{
    private const float StakeSeconds = .5f, TurnSeconds = 3, DecisionSeconds = 25;

    private int _currentTurn;
    private ItemAmount _pendingStake = ItemAmount.None, _currentBank = ItemAmount.None;
    private bool _isFinished;

    public void SetMatchId(string matchId) { }

    public async Task<PvpStakesStatusEvent> MakeStake(ItemAmount stake)
    {
        _currentTurn++;
        if (_currentBank.ItemName != stake.ItemName) _currentBank = new(stake.Item, 0);
        if (_pendingStake.ItemName != stake.ItemName) _pendingStake = new(stake.Item, 0);
        if (stake.Amount > _pendingStake.Amount)
        {
            _pendingStake = new(stake.Item, stake.Amount - _pendingStake.Amount);
            _currentBank = new(stake.Item, _currentBank.Amount + 2 * _pendingStake.Amount);
        }
        else
        {
            if (stake.Amount == _pendingStake.Amount)
                (_currentBank, _pendingStake) = (new(stake.Item, _currentBank.Amount + 2 * _pendingStake.Amount), ItemAmount.None);
            _isFinished = true;
        }
        await Wait.Seconds(StakeSeconds);
        return new(Pod());
    }

    public async Task<PvpStakesStatusEvent> WaitForMyTurn()
    {
        await Wait.Seconds(TurnSeconds);
        return new(Pod());
    }

    private MatchStakesPod Pod() => new()
    {
        Finished = _isFinished, CurrentlyConfirmedBank = _currentBank, Turn = _currentTurn, MaxStakes = [maxHard, maxSoft], PendingStake = _pendingStake,
        EndOfTurn = Services.GetTime().AddSeconds(DecisionSeconds), PlayerIdTurn = Services.User.GameContext?.PlayerId,
    };
}
