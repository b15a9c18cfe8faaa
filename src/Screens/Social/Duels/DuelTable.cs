using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.UI;

public enum ScreenState
{
    None = 0,
    OpponentSearching = 1,

    /// <summary>The player may open the betting.</summary>
    FistBet = 2,
    WaitingOpponentBet = 3,

    /// <summary>The rival has raised.</summary>
    SecondBet = 4,
}

/// <summary>The betting in a duel for stakes, as one of the two players sees it. It is derived only from the match.</summary>
public sealed record DuelTable
{
    /// <summary>The minimum raise in gems.</summary>
    public const int MinimumGems = 1;

    private const int MinimumCoins = 100;

    private readonly GameBalance _balance;

    /// <param name="playerId">The player whose view it is.</param>
    public DuelTable(MatchStakesPod pod, string playerId, GameBalance balance)
    {
        _balance = balance;
        (Turn, IsFinished, TurnEndTime) = (pod.Turn, pod.Finished, pod.EndOfTurn);
        State = pod.PlayerIdTurn != playerId || pod.Finished ? ScreenState.WaitingOpponentBet : pod.Turn < 1 ? ScreenState.FistBet : ScreenState.SecondBet;

        Bank = CalculateCurrentBank(pod);
        PreviousStakeItem = new(Bank.Item, Bank.Amount / 2);
        CurrentStakeItem = Bind(pod.PendingStake);
        (MaxSoftStake, MaxHardStake) = (FindLimit(pod, balance.ItemMapping.SoftCurrencyItem), FindLimit(pod, balance.ItemMapping.HardCurrencyItem));
    }

    public ScreenState State { get; }
    public int Turn { get; }

    /// <summary>Whether the betting is over and the race begins.</summary>
    public bool IsFinished { get; }

    /// <summary>By the back end's clock.</summary>
    public DateTime TurnEndTime { get; }
    public ItemAmount Bank { get; }

    /// <summary>What each of the two has put into the bank.</summary>
    public ItemAmount PreviousStakeItem { get; }

    /// <summary>What leaving costs now. The entry stakes are not part of a bank in gems.</summary>
    public IReadOnlyList<ItemAmount> Loss => Bank.Item == _balance.Stakes!.EntryStake.Item ? [PreviousStakeItem] : [_balance.Stakes.EntryStake, PreviousStakeItem];

    /// <summary>The stake that has to be matched; none before the first raise.</summary>
    public ItemAmount CurrentStakeItem { get; }

    /// <summary>What each of the two will have put in once the pending stake is matched.</summary>
    public ItemAmount MatchedStakeItem => CurrentStakeItem.Amount == 0 ? PreviousStakeItem
        : CurrentStakeItem.Item == PreviousStakeItem.Item ? PreviousStakeItem.Add(CurrentStakeItem.Amount) : CurrentStakeItem;

    /// <summary>The most by which the stake can still be raised.</summary>
    public ItemAmount MaxSoftStake { get; }
    public ItemAmount MaxHardStake { get; }

    public bool IsHardCurrencyStake => CurrentStakeItem.Item is { } item && item == _balance.ItemMapping.HardCurrencyItem;

    /// <summary>The minimum raise in the currency of the current stake.</summary>
    public int MinimumStakeAmount => IsHardCurrencyStake ? MinimumGems : MinimumCoins;

    /// <summary>Gems are staked beside the coins that both have put in, and are then what the duel is about.</summary>
    private ItemAmount CalculateCurrentBank(MatchStakesPod pod)
    {
        var (entry, confirmed) = (_balance.Stakes!.EntryStake, Bind(pod.CurrentlyConfirmedBank));
        return confirmed.Item == _balance.ItemMapping.HardCurrencyItem ? confirmed : new(entry.Item, 2 * entry.Amount + confirmed.Amount);
    }

    private ItemAmount FindLimit(MatchStakesPod pod, SerializationData.Balance.Impl.Items.Item currency)
    {
        var most = pod.MaxStakes?.FirstOrDefault(amount => amount.ItemName == currency.Name)?.Amount ?? 0;
        if (Bank.Item == currency) most -= Bank.Amount / 2;
        if (CurrentStakeItem.Item == currency) most -= CurrentStakeItem.Amount;
        return new(currency, Math.Max(0, decimal.Truncate(most)));
    }

    /// <summary>Looks up the item, because amounts from the back end only have its name.</summary>
    private ItemAmount Bind(ItemAmount? amount) => amount is null or { Amount: 0 } ? ItemAmount.None : new(_balance.GetItem(amount.ItemName), amount.Amount);
}
