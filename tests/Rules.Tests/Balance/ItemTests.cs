/*
 * Checks the arithmetic of item amounts, the arrays that hold them, their stored form and the
 * description of rewards. Tests build arrays with Items, change or query them, and often compare
 * the resulting text, which shows order and amounts at once. That order matters, because merging
 * and removal pick entries by position.
 */
using System.Globalization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using QVX.Serialization;

namespace QVX.Tests.Balance;

public class ItemTests
{
    /// <summary>
    /// A and B keep whole amounts, as Dividable is off unless set; Fluid can hold fractions.
    /// </summary>
    private static readonly CurrencyItem A = new("A"), B = new("B"), Fluid = new("Fluid") { Dividable = true };

    [Fact]
    public void AmountsOfIndivisibleItemsStayWhole()
    {
        // Add drops the fraction: 2 + 1.7 gives 3.
        Assert.Equal(3, new ItemAmount(A, 2).Add(1.7m).Amount);
        // Multiply takes 7.5 to 8 and 2.5 to 3; rounding to even would give 2 for the second.
        Assert.Equal([8, 3], new[] { new ItemAmount(A, 3).Multiply(2.5m), new ItemAmount(A, 2).Multiply(1.25f) }.Select(a => a.Amount));
        Assert.Equal(7.5m, new ItemAmount(Fluid, 3).Multiply(2.5m).Amount);
        Assert.Same(ItemAmount.None, new ItemAmount().Multiply(2m));
    }

    /// <summary>Statistics contain this text; a decimal comma would look like the next item.</summary>
    [Fact]
    public void AnAmountHasTheSameTextInEveryLanguage()
    {
        var before = CultureInfo.CurrentCulture;
        // German writes a decimal comma, so culture-dependent formatting would give 0,50 here. The
        // finally block restores the culture even after a failed assertion, or later code could
        // inherit it.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        try
        {
            Assert.Equal("Count:2,Items:Fluid_x0.50,A_x1.00", Items((Fluid, 0.5m), (A, 1)).ToStringTrimmedAmount());
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void MergingAddsToTheFirstEntryOfAnItem()
    {
        var items = Items((A, 2), (B, 1), (A, 5));
        var extra = new ItemAmount(Fluid, 1);
        // The first A grows from 2 to 5, and the later A entry keeps its own 5.
        items.Merge(new ItemAmount(A, 3));
        // An item not yet present is appended as a copy, so later changes to the array leave the
        // caller's object alone.
        items.Merge(extra);
        items.SafeMerge([new ItemAmount(), new ItemAmount(B, 0)]);

        Assert.Equal("Count:4,Items:A_x5,B_x1,A_x5,Fluid_x1", items.ToString());
        Assert.NotSame(extra, items[3]);
    }

    /// <summary>
    /// No entry equals 4 in the first case, so removal works from the end: the 3 goes, then 1 of
    /// the 2. In the second, the equal 5 goes although 4 is last. Too large an amount uses up the
    /// item and returns false, and -2 removes 2.
    /// </summary>
    public static TheoryData<(CurrencyItem, decimal)[], decimal, bool, string> Removals => new()
    {
        { [(A, 1), (B, 1), (A, 2), (A, 3)], 4, true, "Count:3,Items:A_x1,B_x1,A_x1" },
        { [(A, 5), (A, 4)], 5, true, "Count:1,Items:A_x4" },
        { [(A, 3)], 10, false, "NoItems" },
        { [(A, 5)], -2, true, "Count:1,Items:A_x3" },
    };

    [Theory, MemberData(nameof(Removals))]
    public void RemovingTakesAnEqualEntryOrTheLastOnes((CurrencyItem, decimal)[] before, decimal amount, bool isComplete, string after)
    {
        var items = Items(before);
        Assert.Equal(isComplete, items.RemoveAmount(new ItemAmount(A, amount)));
        Assert.Equal(after, items.ToString());
    }

    [Fact]
    public void AnArrayCoversTheSumOfEachItem()
    {
        // Either 2 alone would fit into 3, but together they need 4.
        Assert.False(Items((A, 3)).ContainsAmount(Items((A, 2), (A, 2))));
        Assert.True(Items((A, 1), (A, 3)).ContainsAmount(Items((A, 2), (A, 2))));
    }

    [Fact]
    public void OnlyACostIsNegated()
    {
        var reward = new ItemAmount(A, -1);
        Assert.Same(reward, reward.Negate());
        Assert.Equal(-2, new ItemAmount(A, 2).Negate().Amount);
    }

    [Fact]
    public void AmountsAreStoredByNameAndFindTheirItemAgain()
    {
        var balance = new GameBalance { Items = [A, B] };
        var json = Serializer.SerializeToJson(Items((A, 2)));
        Assert.Equal("""[{"$id":"1","$type":"QVX.SerializationData.Items.ItemAmount, QVX.Cloud.Shared.Vantra.SerializationData","_itemName":"A","Amount":2.0}]""", json);

        // Loading has to accept another type name and a null entry, which becomes an empty amount
        // rather than a null on which the loop below would fail.
        var old = json.Replace("QVX.SerializationData.Items.ItemAmount, QVX.Cloud.Shared.Vantra.SerializationData",
            "QVX.Cloud.Shared.Game.Items.ItemAmount, QVX.Cloud.Shared.Vantra").Replace("}]", "},null]");
        var items = Serializer.DeserializeFromJson<ItemArray>(old)!;
        // Only the name is stored, so the item is missing until Initialize looks it up in the
        // balance.
        Assert.False(items.Contains("A"));
        foreach (var amount in items) amount.Initialize(balance);

        Assert.True(items.Contains(A));
        Assert.Equal(ItemAmount.None, items[1]);
    }

    [Fact]
    public void ARewardDescribesItsGuaranteedAndPossibleContents()
    {
        // Fixed contents add up through nested rewards, 100 + 50 = 150, and ranges add bound by
        // bound, 1 to 3 and 2 to 5 giving 3 to 8. The weighted pick lands in the possible rewards,
        // as just one of its items would be drawn.
        var pick = new WeightItemRewardBalance { WeightItems = [new(new ItemAmount(A, 1), 3), new(new ItemAmount(B, 2), 1)] };
        var reward = new GrantRewardBalance
        {
            ItemsToGrant = Items((A, 100)),
            RewardsToGrant =
            [
                new GrantRewardBalance { ItemsToGrant = Items((A, 50), (B, 1)) },
                new RangeRewardBalance { RangeItems = [new ItemRange(A, 1, 3)] },
                new RangeRewardBalance { RangeItems = [new ItemRange(A, 2, 5)] },
                pick,
            ],
        };

        var description = reward.GetRewardDescription();

        Assert.Equal("A_x150,B_x1", ItemArray.ToStringItems(description.GuaranteedRewards.Items));
        var range = Assert.Single(description.GuaranteedRewards.ItemRanges);
        Assert.Equal((3, 8), (range.MinValue, range.MaxValue));
        Assert.Equal("A_x1,B_x2", ItemArray.ToStringItems(description.PossibleRewards.Items));
        // The sums must go into a new array; adding them to ItemsToGrant would change the balance
        // itself.
        Assert.Equal("A_x100", ItemArray.ToStringItems(reward.ItemsToGrant));
    }

    private static ItemArray Items(params (CurrencyItem Item, decimal Amount)[] amounts) =>
        [.. amounts.Select(amount => new ItemAmount(amount.Item, amount.Amount))];
}
