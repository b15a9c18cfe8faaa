using QVX.Cloud.Shared.Workshop;
using QVX.Tests.Session;
using QVX.UI;
using SharedClient;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

public sealed class FirstEveningTests
{
    [Fact]
    public void TheDealerOnlySellsTheFirstCarAndThenAllThatThePlayerDoesNotOwn()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        Assert.Equal(("kettra_boxen", 0), (Player.CurrentCar!.State.Balance.AssetName, Amount("soft")));

        var offers = Services.Dealer.GetAllCarsForSale(Services.User).ToArray();
        Assert.True(offers.Length > 5);
        Assert.DoesNotContain(offers, offer => offer.Car.AssetName == "kettra_boxen" || offer.CanBuyCar(Player));
        game.Session.AssertInSync();
    }

    [Fact]
    public void APaidCarBelongsToThePlayerEvenIfTheConnectionBreaksAfterwards()
    {
        using var game = new NewPlayerGame();
        var calls = 0;
        game.Session.Link.OnCall = _ => ++calls == 3 ? Fault.Lost : Fault.None; // the order is the first of these calls
        game.BuyFirstCar();
        Assert.Single(Player.Cars);
    }

    /// <param name="end">What happens to the event that ends the wait. If it is lost, only a reload does.</param>
    [Theory]
    [InlineData(Fault.None)]
    [InlineData(Fault.Lost)]
    public void ACarIsUpgradedAndTheWaitCanBePaidFor(Fault end)
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        game.Give("soft", 10_000);
        var (session, workshop, car) = (game.Session, Services.UserWorkshop, Player.CurrentCar!);
        Assert.True(workshop.HasFreeRepairSlot);
        var rating = CarCalculation.GetUpgradeRating(car.Id);

        var upgrade = car.State.AllAvailableToInstallUpgrades.First().Name;
        Assert.Equal(WorkshopSlotPlaceResult.Placed, session.Run(workshop.StartUpgrade(car.Id, upgrade)));
        Assert.Equal(WorkshopSlotPlaceResult.AlreadyHeld, session.Run(workshop.StartUpgrade(car.Id, upgrade)));
        Assert.True(Player.CurrentCar!.State.UpgradesState.IsInstalling());

        var slot = TimersSkipHelper.GetCarHeldSlot()!;
        game.Give("hard", -Amount("hard"));
        Assert.False(session.Run(Skip()));
        Assert.NotNull(TimersSkipHelper.GetCarHeldSlot());

        game.Give("hard", 500);
        session.Link.OnEvent = () => end;
        Assert.True(session.Run(Skip()));
        Assert.Null(TimersSkipHelper.GetCarHeldSlot());
        Assert.False(Player.CurrentCar!.State.UpgradesState.IsInstalling());
        Assert.True(CarCalculation.GetUpgradeRating(car.Id) > rating);
        session.AssertInSync();

        // If the button is pressed when the time is over, it costs nothing and causes no error.
        session.Run((slot.HoldUntil - Services.GetTime()).TotalSeconds + 1);
        game.Give("hard", -Amount("hard"));
        Assert.True(session.Run(Skip()));

        Task<bool> Skip()
        {
            var type = TimersSkipHelper.GetTimerTypeBySlot(slot.SlotType);
            return workshop.SkipTimer(car.Id, type, slot.WorkshopType, slot.SlotId!, slot.HoldUntil, 0);
        }
    }
}
