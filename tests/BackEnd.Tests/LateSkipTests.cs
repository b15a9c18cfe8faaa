using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using Server.Remote.Calls;

namespace QVX.Tests;

public sealed class LateSkipTests
{
    /// <summary>A call that was sent on a dying connection can arrive a minute after the client has given it up.</summary>
    [Fact]
    public void ADelayedCallToFinishAJobDoesNotPayForTheNextOne()
    {
        using var city = new TestBackEnd();
        var player = TestClient.SignedIn(city);
        player.BuyCar();
        var gem = TestBackEnd.Rules.GetItem("hard")!;
        city.Grant(player, game =>
        {
            foreach (var item in (Item[])[gem, TestBackEnd.Rules.GetItem("soft")!]) game.Inventory.AddItem(new ItemAmount(item, 100_000), ItemSourceType.Inbox, "");
        });
        player.Load();

        var first = Start();
        city.Time.Sleep(first - city.Time.Now + TimeSpan.FromMinutes(2));
        player.SignIn();
        var (second, gems) = (Start(), Gems());
        Assert.NotNull(Record.Exception(() => Finish(first)));
        player.Load();
        Assert.Equal(gems, Gems());

        Finish(second);
        Assert.True(Gems() < gems);

        DateTime Start() => player.Call(new StartCarUpgradeCall(player.Game.Cars[0].Id, player.Game.Cars[0].State.AllAvailableToInstallUpgrades.First().Name, WorkshopType.UserWorkshop))
            .Slots.Single(slot => slot.HolderId == player.Game.Cars[0].Id).HoldUntil;
        void Finish(DateTime end) => player.Call(new TimersSkipCall(player.Game.Cars[0].Id, DebugTimerType.Upgrade, WorkshopType.UserWorkshop, "", end, 0));
        decimal Gems() => player.Game.Inventory.GetAmount(gem);
    }
}
