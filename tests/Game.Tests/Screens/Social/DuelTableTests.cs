using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;

namespace QVX.Tests;

public sealed class DuelTableTests
{
    private static readonly GameBalance Balance = TestContent.Balance.Get<GameBalance>();

    /// <summary>Both players have paid the entry stake. As counted by the back end, both can afford 5000 coins, including it, and 40 gems.</summary>
    /// <param name="entries">The number of entry stakes in the displayed bank, on top of its coins.</param>
    [Theory]
    [InlineData(0, "", 0, 0, "soft", 2, 0, 5000, 40, 0)] // nobody has raised
    [InlineData(1, "", 0, 200, "soft", 2, 0, 4800, 40, 0)] // the first raise has not been answered yet
    [InlineData(2, "soft", 800, 200, "soft", 2, 800, 4400, 40, 400)]
    [InlineData(1, "", 0, -3, "soft", 2, 0, 5000, 37, 0)] // a raise in gems does not reduce the limit in coins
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
    public void ALimitIsNeverBelowZero()
    {
        DuelTable table = new(new MatchStakesPod { Turn = 1, PlayerIdTurn = "other", PendingStake = Amount("soft", 900), MaxStakes = [Amount("soft", 1000)] },
            "me", Balance);
        Assert.Equal((0m, 0m, ScreenState.WaitingOpponentBet), (table.MaxSoftStake.Amount, table.MaxHardStake.Amount, table.State));
    }

    [Fact]
    public void LeavingADuelForGemsAlsoCostsTheEntryStake()
    {
        DuelTable table = new(new MatchStakesPod { Turn = 2, PlayerIdTurn = "me", CurrentlyConfirmedBank = Amount("hard", 6) }, "me", Balance);
        Assert.Equal([("soft", Balance.Stakes!.EntryStake.Amount), ("hard", 3)], table.Loss.Select(static loss => (loss.ItemName, loss.Amount)));
    }

    private static ItemAmount Amount(string item, decimal amount) => new(Balance.GetItem(item), amount);
}
