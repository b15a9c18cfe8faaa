using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Tests;

/// <summary>A player's first week. After every step his client holds the same as the back end.</summary>
public sealed class FirstWeekTests : IDisposable
{
    private readonly TestCity _city = new();

    public void Dispose() => _city.Dispose();

    [Fact]
    public void BothCopiesAreAlwaysTheSame()
    {
        var client = TestClient.SignedIn(_city);
        foreach (var (_, step) in Week(_city, client))
        {
            step();
            client.AssertSame();
        }

        var game = client.Game;
        Assert.Equal(new CampaignRace(1, 3, 4), game.PlayerState.CampaignProgress.LatestPassedRace);
        Assert.Contains(game.Cars[0].State.UpgradesState.GetAllUpgrades(), upgrade => game.Cars[0].State.UpgradesState.IsInstalled(upgrade));
    }

    internal static IEnumerable<(string Name, Action Do)> Week(TestCity city, TestClient client)
    {
        yield return ("buys his first car", () => client.BuyCar());
        for (var day = 1; day <= 7; day++)
        {
            yield return ("starts the game", client.SignIn);
            yield return ("looks at his missions", () =>
            {
                var missions = client.Call(new FetchPlayerMissionsCall()).Missions!;
                var start = TestCity.Rules.Missions.First(mission => mission.TriggerType == MissionTriggerType.LaunchGame && missions.Exists(own => own.MissionName == mission.Name));
                Assert.True(client.Execute(new UpdateMissionProgressCommand(start.Name, 1)).IsSuccess);
                Assert.True(client.Execute(new ClaimMissionRewardCommand(start.Name)).IsSuccess);
            });
            yield return ("loses", () => client.RaceInCampaign(isWon: false));
            for (var race = 1; race <= 2; race++) yield return ("wins", () => client.RaceInCampaign());
            yield return ("installs an upgrade", () => Upgrade(client));
            yield return ("does not wait for it", () => Skip(client, DebugTimerType.Upgrade));
            yield return ("paints his car", () => Paint(client));
            yield return ("waits for the paint", () => city.Time.Advance(TimeSpan.FromMinutes(30)));
            yield return ("has it repaired", () => client.Call(new StartCarMaintenanceCall(Car(client).Id, MaintenanceType.Free, WorkshopType.UserWorkshop)));
            yield return ("looks into the shop", () => Buy(client, "tickets"));
            yield return ("sleeps", () => city.Time.Advance(TimeSpan.FromHours(23)));
        }
    }

    private static CarStateObject Car(TestClient client) => client.Game.Cars[0];

    private static void Upgrade(TestClient client)
    {
        var car = Car(client);
        var next = car.State.AllAvailableToInstallUpgrades.OrderBy(upgrade => upgrade.InstallCost.TotalAmount).First();
        Assert.Equal(WorkshopSlotPlaceResult.Placed, client.Call(new StartCarUpgradeCall(car.Id, next.Name, WorkshopType.UserWorkshop)).PlaceResult);
        Assert.Equal(WorkshopSlotPlaceResult.AlreadyHeld, client.Call(new StartCarUpgradeCall(car.Id, next.Name, WorkshopType.UserWorkshop)).PlaceResult);
    }

    private static void Skip(TestClient client, DebugTimerType type)
    {
        client.Call(new TimersSkipCall(Car(client).Id, type, WorkshopType.UserWorkshop, "", default, 0));
        Assert.Null(Car(client).State.UpgradesState.InstallingUpgrade);
    }

    private static void Paint(TestClient client)
    {
        var look = Car(client).State.Customization;
        client.Call(new StartCarCustomizeCall(Car(client).Id, look, WorkshopType.UserWorkshop));
    }

    private static void Buy(TestClient client, string shop)
    {
        var offer = client.Call(new GetShopCall(shop)).Shop!.CurrentTab!.Items![0];
        client.Buy(shop, offer);
    }
}
