using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData.Balance.Impl;
using Server.Data.Orvane;

namespace QVX.Tests;

/// <summary>Common player actions, as the calls and commands that the game sends for them.</summary>
internal static class Playing
{
    public static FinalizeOrderResult Buy(this TestClient client, string shop, ShopItem offer, string? orderId = null)
    {
        var result = client.Call(new CreateShopOrderCall(Order(shop, offer, orderId)));
        client.Load();
        return result;
    }

    public static ShopItem FindOffer(this TestClient client, string shop, string name) =>
        client.Call(new GetShopCall(shop)).Shop!.CurrentTab!.Items!.First(offer => offer.Name == name);

    public static void BuyCar(this TestClient client, string offer = "offer_kettra_boxen")
    {
        Assert.Equal("", client.Buy("Car Dealer", client.FindOffer("Car Dealer", offer)).Error);
        Assert.True(client.Execute(new PlayerSelectCarCommand(client.Game.Cars[^1].Id)).IsSuccess);
    }

    public static StartLocalRaceCallResult StartRace(this TestClient client, RaceMode mode, string? carId = null)
    {
        var record = TestBackEnd.Rules.RaceModes.First(race => race.Mode == mode);
        return client.Call(new StartLocalRaceCall(new RaceDetails(Guid.NewGuid().ToString(), record.Name, RaceType.Local, mode,
            [new PlayerRaceDetails(client.Id, carId ?? client.Game.PlayerState.SelectedCarId)], null)));
    }

    public static RaceResult Finish(this TestClient client, string raceId, bool isWon, float time = 14.5f) => new(raceId, isWon ? client.Id : "",
        [new PlayerRaceResultDetails(client.Id, time, 0, "GOOD", .2f, ["PERFECT", "GOOD", "GOOD"], client.Game.PlayerState.SelectedCarId)]);

    /// <summary>Runs a campaign race, from choosing it to its rewards.</summary>
    public static void RaceInCampaign(this TestClient client, bool isWon = true)
    {
        var race = new CampaignRace(client.Game.GameBalance.GetLatestUnlockedCampaignRace(client.Game.PlayerState.CampaignProgress)!);
        Assert.True(client.Execute(new StartCampaignRaceCommand(race)).IsSuccess);
        var start = client.StartRace(RaceMode.Campaign);
        Assert.True(start.Success);
        client.Call(new ApplyLocalRaceResultCall(client.Finish(start.RaceId!, isWon)));
        Assert.True(client.Execute(new FinishCampaignRaceCommand(isWon)).IsSuccess);
    }

    public static void Race(this TestClient client, RaceMode mode, bool isWon = true)
    {
        var start = client.StartRace(mode);
        Assert.True(start.Success);
        client.Call(new ApplyLocalRaceResultCall(client.Finish(start.RaceId!, isWon)));
    }

    private static OrvaneShopOrder Order(string shop, ShopItem offer, string? orderId)
    {
        var order = new OrvaneShopOrder { ShopName = shop, OrderId = orderId ?? Guid.NewGuid().ToString() };
        if (offer.Type == ShopItemType.Bundle) order.PlaceBundleOrder(offer.ShopEntityId!, 1);
        else if (offer.Type == ShopItemType.Container) order.PlaceContainerOrder(offer.ShopEntityId!, 1);
        else order.PlaceItemOrder(offer.ShopEntityId!, 1);
        return order;
    }
}
