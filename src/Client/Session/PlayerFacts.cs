using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX;

/// <summary>What is often asked about a player: <c>Services.Player.CurrentCar</c>. Before the sign-in each fact is none, false or 0.</summary>
public static class PlayerFacts
{
    extension(IPlayer player)
    {
        public string? Id => player.Context?.PlayerId;
        public string? Name => player.Context?.PlayerState.Name;

        /// <summary>At the publisher.</summary>
        public string? OrvaneName => player.Context?.OrvanePlayerState?.Name;
        public ItemInventory? Inventory => player.Context?.PlayerState.Inventory;
        public TicketProvider? TicketProvider => player.Inventory?.TicketProvider;

        /// <summary>The items that have a part in the rules.</summary>
        public ItemMappingBalance? Items => player.Context?.GameBalance.ItemMapping;
        public int EloRating => player.Context?.PlayerState.EloRating ?? 0;
        public CampaignProgress? CampaignProgress => player.Context?.PlayerState.CampaignProgress;
        public IReadOnlyList<CarStateObject> Cars => player.Context?.Cars ?? [];
        public CarStateObject? CurrentCar => player.Context?.CurrentCar;
        public CarBalance? CurrentCarBalance => player.CurrentCar?.State.Balance;

        /// <summary>Something can be installed in the current car, and paid.</summary>
        public bool HasAnyAvailableUpgradesForPurchase => player.CurrentCar is { } car
            && car.State.AllAvailableToInstallUpgrades.Any(upgrade => player.Inventory!.ContainsItemsArray(upgrade.InstallCost));

        /// <param name="id">Of the car itself, not of its model.</param>
        public CarStateObject? GetUserCarByServerId(string? id)
        {
            // Widgets ask in every frame: no closure, no enumerator.
            var cars = player.Cars;
            for (var i = 0; i < cars.Count; i++)
                if (cars[i].Id == id) return cars[i];
            return null;
        }

        /// <param name="carId">Of the model.</param>
        public bool HasCarByExternalId(string carId) => player.Cars.Any(car => car.State.ExternalId == carId);

        /// <summary>What asks for no unlock is open to everybody.</summary>
        public bool HasUnlock(string? unlock) => string.IsNullOrWhiteSpace(unlock) || player.Context?.GrantedUnlocks.Contains(unlock) == true;
    }
}
