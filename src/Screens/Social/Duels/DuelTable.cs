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

/// <summary>What lies on the table of a duel for stakes, as one of the two sees it. Only the match decides it.</summary>
public sealed record DuelTable
{
    /// <summary>The least raise in gems.</summary>
    public const int MinimumGems = 1;

    private const int MinimumCoins = 100;

    private readonly GameBalance _balance;

    /// <param name="playerId">Who looks.</param>
    public DuelTable(MatchStakesPod pod, string playerId, GameBalance balance)
    {
        _balance = balance;
        (Turn, IsFinished, TurnEndTime) = (pod.Turn, pod.Finished, pod.EndOfTurn);
        State = pod.PlayerIdTurn != playerId || pod.Finished ? ScreenState.WaitingOpponentBet : pod.Turn < 1 ? ScreenState.FistBet : ScreenState.SecondBet;

        Bank = CalculateCurrentBank(pod);
        PreviousStakeItem = new(Bank.Item, Bank.Amount / 2);
        CurrentStakeItem = Bind(pod.PendingStake);
        (MaxSoftStake, MaxHardStake) = (FindMost(pod, balance.ItemMapping.SoftCurrencyItem), FindMost(pod, balance.ItemMapping.HardCurrencyItem));
    }

    public ScreenState State { get; }
    public int Turn { get; }

    /// <summary>No more bets: the race comes.</summary>
    public bool IsFinished { get; }

    /// <summary>By the back end's clock.</summary>
    public DateTime TurnEndTime { get; }
    public ItemAmount Bank { get; }

    /// <summary>What both have put in, if nobody goes further.</summary>
    public ItemAmount PreviousStakeItem { get; }

    /// <summary>What has to be matched; none before the first raise.</summary>
    public ItemAmount CurrentStakeItem { get; }

    /// <summary>The most by which the stake can still be raised.</summary>
    public ItemAmount MaxSoftStake { get; }
    public ItemAmount MaxHardStake { get; }

    public bool IsHardCurrencyStake => CurrentStakeItem.Item is { } item && item == _balance.ItemMapping.HardCurrencyItem;

    /// <summary>The least raise in the currency of the present stake.</summary>
    public int MinimumStakeAmount => IsHardCurrencyStake ? MinimumGems : MinimumCoins;

    /// <summary>Gems lie beside the coins that both have put in, and are what the duel is about.</summary>
    private ItemAmount CalculateCurrentBank(MatchStakesPod pod)
    {
        var (entry, confirmed) = (_balance.Stakes!.EntryStake, Bind(pod.CurrentlyConfirmedBank));
        return confirmed.Item == _balance.ItemMapping.HardCurrencyItem ? confirmed : new(entry.Item, 2 * entry.Amount + confirmed.Amount);
    }

    private ItemAmount FindMost(MatchStakesPod pod, SerializationData.Balance.Impl.Items.Item currency)
    {
        var most = pod.MaxStakes?.FirstOrDefault(amount => amount.ItemName == currency.Name)?.Amount ?? 0;
        if (Bank.Item == currency) most -= Bank.Amount / 2;
        if (CurrentStakeItem.Item == currency) most -= CurrentStakeItem.Amount;
        return new(currency, Math.Max(0, decimal.Truncate(most)));
    }

    /// <summary>What comes over a wire only knows the names of its items.</summary>
    private ItemAmount Bind(ItemAmount? amount) => amount is null or { Amount: 0 } ? ItemAmount.None : new(_balance.GetItem(amount.ItemName), amount.Amount);
}
