using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Tests;

/// <summary>A player's first week with the real content.</summary>
[Trait("Length", "long")]
public sealed class FirstWeekTests
{
    private static readonly (string Name, Action<TestBackEnd, TestClient> Do)[] Day =
    [
        ("claims what the start of the game gives", (_, client) => ClaimStart(client)),
        ("loses", (_, client) => client.RaceInCampaign(isWon: false)),
        ("wins", (_, client) => client.RaceInCampaign()),
        ("wins again", (_, client) => client.RaceInCampaign()),
        ("races in a division, if they are open", (_, client) => RaceInDivision(client)),
        ("has an upgrade installed", (_, client) => Upgrade(client)),
        ("does not wait for it", (_, client) => client.Call(new TimersSkipCall(Car(client).Id, DebugTimerType.Upgrade, WorkshopType.UserWorkshop, "", default, 0))),
        ("has his car painted", (_, client) => Paint(client)),
        ("waits for the paint", (city, _) => city.Time.Advance(TimeSpan.FromMinutes(30))),
        ("has it repaired", (_, client) => client.Call(new StartCarMaintenanceCall(Car(client).Id, MaintenanceType.Free, WorkshopType.UserWorkshop))),
        ("buys a gem, if he has the money", (_, client) => BuyGem(client)),
        ("sleeps, and starts the game", (city, client) =>
        {
            city.Time.Sleep(TimeSpan.FromHours(23));
            client.SignIn();
        }),
    ];

    [Fact]
    public void ClientAndBackEndAgreeAfterEveryStep()
    {
        using var city = new TestBackEnd();
        var client = TestClient.SignedIn(city);
        client.BuyCar();
        for (var day = 1; day <= 7; day++)
            foreach (var (_, step) in Day)
            {
                step(city, client);
                client.AssertInSync();
            }

        var (car, points) = (Car(client).State, client.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("points_D")!));
        Assert.Equal(new CampaignRace(1, 3, 4), client.Game.PlayerState.CampaignProgress.LatestPassedRace);
        Assert.Equal(7, car.UpgradesState.GetAllUpgrades().Count(upgrade => car.UpgradesState.IsInstalled(upgrade)));
        Assert.Equal(CustomizationVariant.A, car.Customization.StockMaterial);
        Assert.True(points > 0);

        // Away for the rest of the season and the whole next one.
        city.Time.Sleep(TimeSpan.FromDays(50));
        client.SignIn();
        client.AssertInSync();
        Assert.Equal((int)points >> 2, client.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("points_D")!));
    }

    [Fact]
    public void ACrashAtAnyWriteLosesAtMostTheUnansweredCall()
    {
        var files = new CrashingFolder();
        using var city = new TestBackEnd(files);
        var client = TestClient.SignedIn(city);
        client.BuyCar();

        foreach (var (name, step) in Day)
        {
            for (var life = 0; !Survives(name, step, new CrashingFolder(files), city.Time.Now, client.InternalId, life); life++)
                Assert.True(life < 100, $"{name} never ends.");
            step(city, client);
        }
    }

    private static bool Survives(string name, Action<TestBackEnd, TestClient> step, CrashingFolder files, DateTime now, string player, int life)
    {
        var city = new TestBackEnd(files, now);
        var client = TestClient.SignedIn(city, player);
        files.OperationsUntilCrash = life;
        var isAlive = Record.Exception(() => step(city, client)) is null;
        files.OperationsUntilCrash = null;

        using var restarted = new TestBackEnd(files, city.Time.Now);
        var again = TestClient.SignedIn(restarted, player);
        again.AssertInSync();
        Assert.True(again.Version >= client.Version, $"{name}, killed after {life}: a change that the client has seen is lost.");
        Assert.Empty(restarted.Core.Notices);
        return isAlive;
    }

    private static CarStateObject Car(TestClient client) => client.Game.Cars[0];

    private static void ClaimStart(TestClient client)
    {
        var missions = client.Call(new FetchPlayerMissionsCall()).Missions!;
        var start = TestBackEnd.Rules.Missions.First(mission => mission.TriggerType == MissionTriggerType.LaunchGame && missions.Exists(own => own.MissionName == mission.Name));
        Assert.True(client.Execute(new UpdateMissionProgressCommand(start.Name, 1)).IsSuccess);
        Assert.True(client.Execute(new ClaimMissionRewardCommand(start.Name)).IsSuccess);
    }

    private static void RaceInDivision(TestClient client)
    {
        var start = client.StartRace(RaceMode.Divisions);
        Assert.Equal(client.Game.GrantedUnlocks.Contains("divisions"), start.Success);
        if (start.Success) client.Call(new Cloud.Shared.Remote.Calls.ApplyLocalRaceResultCall(client.Finish(start.RaceId!, isWon: true)));
    }

    private static void Upgrade(TestClient client)
    {
        var car = Car(client);
        var next = car.State.AllAvailableToInstallUpgrades.OrderBy(upgrade => upgrade.InstallCost.TotalAmount).First();
        Assert.Equal(WorkshopSlotPlaceResult.Placed, client.Call(new StartCarUpgradeCall(car.Id, next.Name, WorkshopType.UserWorkshop)).PlaceResult);
    }

    private static void BuyGem(TestClient client)
    {
        var offer = client.FindOffer("gems", "shop_gems_1");
        var canPay = client.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!) >= offer.VirtualCurrencyPrice;
        Assert.Equal(canPay, client.Buy("gems", offer).Error == "");
    }

    private static void Paint(TestClient client)
    {
        var look = Car(client).State.Customization;
        look.StockMaterial = look.StockMaterial == CustomizationVariant.A ? CustomizationVariant.B : CustomizationVariant.A;
        Assert.Equal(WorkshopSlotPlaceResult.Placed, client.Call(new StartCarCustomizeCall(Car(client).Id, look, WorkshopType.UserWorkshop)).PlaceResult);
    }
}
