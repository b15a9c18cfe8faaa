using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using SerializationData.Balance.Impl.Campaign;

namespace QVX;

public sealed partial class DealerData
{
    /// <summary>A car for sale.</summary>
    /// <param name="externalId">Id of the car's record.</param>
    /// <param name="shopId">The id to use in an order.</param>
    public sealed class DealerCar(string externalId, string shopId, ItemAmount cost)
    {
        public string ShopId => shopId;
        public CarBalance Car { get; } = Services.Balance.GetCarById(externalId);
        public ItemAmount Cost => cost;

        /// <summary>Returns the race that the player must win first, or null when the car is available.</summary>
        public CampaignRaceBalance? GetRequiredRace(GameContext context) =>
            context.GameBalance.GetRequiredRaceForSale(Car.CarClass, context.PlayerState.CampaignProgress);

        /// <summary>Whether the player may buy the car and can afford it. Each car can be owned only once.</summary>
        public bool CanBuyCar(GameContext context) =>
            !Car.Hide && GetRequiredRace(context) is null && !context.Cars.Exists(car => car.State.ExternalId == Car.Id) && context.Inventory.ContainsItemAmount(Cost);

        public override string ToString() => $"[Car: {Car.Id}, Asset: {Car.AssetName}, ShopId: {ShopId}]";
    }
}
