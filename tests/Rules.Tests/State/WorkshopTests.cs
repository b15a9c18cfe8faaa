using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Clubs;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class WorkshopTests
{
    private static readonly DateTime Now = TestGame.Start;

    [Fact]
    public void ASlotIsFreeWhenItsTimeIsOver()
    {
        var workshop = new Workshop(null, [Slot("a", 5), Slot("b", 2), Slot("c", -1, WorkshopSlotType.Maintenance)], []);

        Assert.Equal((false, true), (workshop.HasFreeSlots(WorkshopSlotType.Upgrade, Now), workshop.CarSlots.HasFreeSlots(Now)));
        Assert.Equal(1, workshop.CarSlots.GetFreeSlotsCount(WorkshopSlotType.Maintenance, Now));
        Assert.Equal(2, workshop.CarSlots.GetTotalSlotsCount(WorkshopSlotType.Upgrade));
        Assert.Equal((true, false), (workshop.IsHoldInSlots("a", Now), workshop.IsHoldInSlots("c", Now)));
        Assert.Equal(TimeSpan.FromMinutes(2), workshop.CarSlots.GetMinBusyTime(WorkshopSlotType.Upgrade, Now));
        Assert.Equal(TimeSpan.Zero, workshop.CarSlots.GetMinBusyTime(WorkshopSlotType.Maintenance, Now));
        Assert.Equal(TimeSpan.MaxValue, workshop.CarSlots.GetMinBusyTime(WorkshopSlotType.Customization, Now));
    }

    [Fact]
    public void EveryResponseExceptAnErrorContainsTheSlots()
    {
        var workshop = new Workshop(null, [], []);
        workshop.Refresh(new PlaceResult([Slot("a", 5)], WorkshopSlotPlaceResult.AlreadyHeld));
        Assert.Single(workshop.CarSlots);

        var error = Assert.Throws<InvalidOperationException>(() => workshop.Refresh(new PlaceResult([], WorkshopSlotPlaceResult.Error)));
        Assert.Equal("Can't refresh UserWorkshop when PlaceResult is Error", error.Message);
        Assert.Single(workshop.CarSlots);
    }

    [Fact]
    public void TokensMakeJobsFasterAndTheRarestMost()
    {
        var metadata = new Dictionary<string, OrvaneTokenMetadata>
        {
            ["common"] = new() { Rarity = "Common", UpgradeSpeedBonus = "10", UpgradeCostEfficiency = "soon", CarUpgradeLimit = 5 },
            ["legendary"] = new() { Rarity = "Legendary", UpgradeSpeedBonus = "20", UpgradeCostEfficiency = "1,000", CarUpgradeLimit = 9 },
        };
        ClubNftWorkshopBalance[] settings = [new() { BonusesMultiplier = 1 }, new() { BonusesMultiplier = 0.5 }];
        NftWorkshopSlot common = Token("1", "common", -9), legendary = Token("2", "legendary", -1), empty = new("3", "", "", "", default, default, default);
        NftWorkshopSlot[] slots = [empty, common, legendary];

        Assert.Equal(new Modifiers(0.8f, 1 / 11f), slots.GetModifiers(WorkshopSlotType.Upgrade, metadata, settings));
        Assert.Equal(new Modifiers(), new[] { empty }.GetModifiers(WorkshopSlotType.Upgrade, metadata, settings));
        Assert.Equal((9, 8), (slots.GetMaxUpgradeLevel(metadata, new PersonalWorkshopBalance { UpgradeSlotMaxUpgrade = 8 }),
            new[] { common }.GetMaxUpgradeLevel(metadata, new PersonalWorkshopBalance { UpgradeSlotMaxUpgrade = 8 })));
        Assert.Equal([0.5f, 1], new[] { common, empty }.Select(slot => slots.GetNftSlotBonusMultiplier(slot, metadata, settings)));
        Assert.Throws<ArgumentOutOfRangeException>(() => slots.GetModifiers((WorkshopSlotType)9, metadata, settings));
        Assert.Equal((true, false, true), (empty.IsEmpty, empty.IsReady(Now), common.IsReady(Now)));
    }

    [Theory]
    [InlineData(5, 30, 65)]
    [InlineData(5, 0, 5)]
    [InlineData(5, -3, 0)]
    [InlineData(0, -1, 0)]
    public void ASkipCostsTheRemainingMinutes(int fixedPart, double minutes, int cost) => Assert.Equal(cost,
        SharedTimersSkipHelper.GetSkipCost(TimeSpan.FromMinutes(minutes), new() { APriceParam = 2, BPriceParam = fixedPart, SkipItem = Hard }).Amount);

    [Theory]
    [InlineData("00:00:00.001", "23:59:59.999", 5)]
    [InlineData("06:00:00", "18:00:00", 4)]
    [InlineData("23:59:59.999", "00:00:00.001", 2)] // fractions of a coin are rounded up
    public void RefreshingTheDealsBecomesCheaperTowardsTheirEnd(string time, string left, int cost)
    {
        var (deals, now) = (new TestBalance().Game.DailyDeals!, DateTime.UnixEpoch.AddDays(1) + TimeSpan.Parse(time));
        Assert.Equal((TimeSpan.Parse(left), cost), (ShopsHelper.GetTimeToNextShop(deals, now), ShopsHelper.GetDailyDealsRefreshCost(deals, now).Amount));
        Assert.Equal(0, ShopsHelper.GetCurrentDailyShopIndex(deals, 3, 2, now));
    }

    [Fact]
    public void AnAdministratorSelectsATimerByItsSlot()
    {
        var command = AdminTimerCommand.CreateFromSlot("ann", "a", Slot("a", 5, WorkshopSlotType.Customization), 3, "test")!;
        Assert.Equal((DebugTimerType.Customisation, "a", Now.AddMinutes(5)), (command.TimerType, command.HolderId, command.HoldUntil));
        Assert.Null(AdminTimerCommand.CreateFromSlot("ann", "a", Slot("a", 5, (WorkshopSlotType)9), 3, "test"));
    }

    private static WorkshopSlot Slot(string car, double minutes, WorkshopSlotType type = WorkshopSlotType.Upgrade) =>
        new("slot", type, WorkshopType.UserWorkshop, car, 0, "ann", Now.AddMinutes(minutes), "");

    private static NftWorkshopSlot Token(string slot, string item, int daysAgo) => new(slot, "holder", "ann", item, default, default, Now.AddDays(daysAgo));

    private sealed record PlaceResult(IReadOnlyCollection<WorkshopSlot> Slots, WorkshopSlotPlaceResult Result) : IWorkshopPlaceResultCall
    {
        WorkshopSlotPlaceResult IWorkshopPlaceResultCall.PlaceResult => Result;
    }
}
