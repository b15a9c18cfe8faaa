using QVX.Cloud.Shared.Workshop;
using QVX.Tests.Session;
using QVX.UI;
using SharedClient;
using static QVX.Tests.TestEvening;

namespace QVX.Tests;

public sealed class FirstEveningTests
{
    [Fact]
    public void TheDealerSellsTheFirstCarAloneAndThenAllThatOneDoesNotOwn()
    {
        using var evening = new TestEvening();
        evening.BuyFirstCar();
        Assert.Equal(("kettra_boxen", 0), (Player.CurrentCar!.State.Balance.AssetName, Amount("soft")));

        var offers = Services.Dealer.GetAllCarsForSale(Services.User).ToArray();
        Assert.True(offers.Length > 5);
        Assert.DoesNotContain(offers, offer => offer.Car.AssetName == "kettra_boxen" || offer.CanBuyCar(Player));
        evening.Session.AssertSame();
    }

    [Fact]
    public void ACarThatIsPaidForIsHisAlsoWhenTheConnectionBreaksThen()
    {
        using var evening = new TestEvening();
        var calls = 0;
        evening.Session.Link.OnCall = _ => ++calls == 3 ? Fault.Lost : Fault.None; // the order is the first of them
        evening.BuyFirstCar();
        Assert.Single(Player.Cars);
    }

    /// <param name="end">Of what the back end tells about the end of the wait: without it, only a reload does.</param>
    [Theory]
    [InlineData(Fault.None)]
    [InlineData(Fault.Lost)]
    public void ACarIsUpgradedAndTheWaitCanBePaidFor(Fault end)
    {
        using var evening = new TestEvening();
        evening.BuyFirstCar();
        evening.Give("soft", 10_000);
        var (session, workshop, car) = (evening.Session, Services.UserWorkshop, Player.CurrentCar!);
        Assert.True(workshop.HasFreeRepairSlot);
        var rating = CarCalculation.GetUpgradeRating(car.Id);

        var upgrade = car.State.AllAvailableToInstallUpgrades.First().Name;
        Assert.Equal(WorkshopSlotPlaceResult.Placed, session.Run(workshop.StartUpgrade(car.Id, upgrade)));
        Assert.Equal(WorkshopSlotPlaceResult.AlreadyHeld, session.Run(workshop.StartUpgrade(car.Id, upgrade)));
        Assert.True(Player.CurrentCar!.State.UpgradesState.IsInstalling());

        var slot = TimersSkipHelper.GetCarHeldSlot()!;
        evening.Give("hard", -Amount("hard"));
        Assert.False(session.Run(Skip()));
        Assert.NotNull(TimersSkipHelper.GetCarHeldSlot());

        evening.Give("hard", 500);
        session.Link.OnEvent = () => end;
        Assert.True(session.Run(Skip()));
        Assert.Null(TimersSkipHelper.GetCarHeldSlot());
        Assert.False(Player.CurrentCar!.State.UpgradesState.IsInstalling());
        Assert.True(CarCalculation.GetUpgradeRating(car.Id) > rating);
        session.AssertSame();

        // Pressed when the time is over, it costs nothing and refuses nobody.
        session.Run((slot.HoldUntil - Services.GetTime()).TotalSeconds + 1);
        evening.Give("hard", -Amount("hard"));
        Assert.True(session.Run(Skip()));

        Task<bool> Skip()
        {
            var type = TimersSkipHelper.GetTimerTypeBySlot(slot.SlotType);
            return workshop.SkipTimer(car.Id, type, slot.WorkshopType, slot.SlotId!, slot.HoldUntil, 0);
        }
    }
}
