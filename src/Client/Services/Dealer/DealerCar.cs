using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using SerializationData.Balance.Impl.Campaign;

namespace QVX;

public sealed partial class DealerData
{
    /// <summary>A car for sale.</summary>
    /// <param name="externalId">The car's record.</param>
    /// <param name="shopId">What an order names.</param>
    public sealed class DealerCar(string externalId, string shopId, ItemAmount cost)
    {
        public string ShopId => shopId;
        public CarBalance Car { get; } = Services.Balance.GetCarById(externalId);
        public ItemAmount Cost => cost;

        /// <summary>The race that he must win first; null when the car is open to him.</summary>
        public CampaignRaceBalance? GetRaceBefore(GameContext context) =>
            context.GameBalance.GetRaceBeforeSale(Car.CarClass, context.PlayerState.CampaignProgress);

        /// <summary>Whether he may buy it and has the money. Nobody gets the same car twice.</summary>
        public bool CanBuyCar(GameContext context) =>
            !Car.Hide && GetRaceBefore(context) is null && !context.Cars.Exists(car => car.State.ExternalId == Car.Id) && context.Inventory.ContainsItemAmount(Cost);

        public override string ToString() => $"[Car: {Car.Id}, Asset: {Car.AssetName}, ShopId: {ShopId}]";
    }
}
