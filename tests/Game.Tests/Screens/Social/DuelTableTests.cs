using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;

namespace QVX.Tests;

public sealed class DuelTableTests
{
    private static readonly GameBalance Balance = TestContent.Balance.Get<GameBalance>();

    /// <summary>Both have put in the entry stake. Of coins both can pay 5000 with it, of gems 40, as the back end counts them.</summary>
    /// <param name="entries">Entry stakes in the bank that is shown, on top of its coins.</param>
    [Theory]
    [InlineData(0, "", 0, 0, "soft", 2, 0, 5000, 40, 0)] // nobody has raised
    [InlineData(1, "", 0, 200, "soft", 2, 0, 4800, 40, 0)] // the first raise waits for an answer
    [InlineData(2, "soft", 800, 200, "soft", 2, 800, 4400, 40, 400)]
    [InlineData(1, "", 0, -3, "soft", 2, 0, 5000, 37, 0)] // a raise in gems takes nothing off the coins
    [InlineData(2, "hard", 6, -3, "hard", 0, 6, 5000, 34, 3)]
    public void BankAndLimits(int turn, string bankItem, int bank, int pending, string shownItem, int entries, int shown, int maxSoft, int maxHard, int previous)
    {
        var entry = Balance.Stakes!.EntryStake.Amount * entries / 2;
        DuelTable table = new(new MatchStakesPod
        {
            Turn = turn,
            PlayerIdTurn = "me",
            CurrentlyConfirmedBank = bank == 0 ? ItemAmount.None : Amount(bankItem, bank),
            PendingStake = pending == 0 ? ItemAmount.None : Amount(pending < 0 ? "hard" : "soft", Math.Abs(pending)),
            MaxStakes = [Amount("soft", 5000), Amount("hard", 40)],
        }, "me", Balance);

        Assert.Equal((shownItem, shown + 2 * entry), (table.Bank.ItemName, table.Bank.Amount));
        Assert.Equal((maxSoft - entry, maxHard), (table.MaxSoftStake.Amount, table.MaxHardStake.Amount));
        Assert.Equal(previous + entry, table.PreviousStakeItem.Amount);
        Assert.Equal(turn == 0 ? ScreenState.FistBet : ScreenState.SecondBet, table.State);
    }

    [Fact]
    public void WhatCannotBePaidIsNoLimitBelowZero()
    {
        DuelTable table = new(new MatchStakesPod { Turn = 1, PlayerIdTurn = "other", PendingStake = Amount("soft", 900), MaxStakes = [Amount("soft", 1000)] },
            "me", Balance);
        Assert.Equal((0m, 0m, ScreenState.WaitingOpponentBet), (table.MaxSoftStake.Amount, table.MaxHardStake.Amount, table.State));
    }

    private static ItemAmount Amount(string item, decimal amount) => new(Balance.GetItem(item), amount);
}
