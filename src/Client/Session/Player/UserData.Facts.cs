using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX;

// Frequently used facts about the player. Before the sign-in, each is null, empty, false or 0.
public partial class UserData
{
    public string? Id => GameContext?.PlayerId;
    public string? Name => GameContext?.PlayerState.Name;

    /// <summary>At the publisher.</summary>
    public string? OrvaneName => GameContext?.OrvanePlayerState?.Name;
    public ItemInventory? Inventory => GameContext?.PlayerState.Inventory;
    public TicketProvider? TicketProvider => Inventory?.TicketProvider;

    /// <summary>The items that have a part in the rules.</summary>
    public ItemMappingBalance? Items => GameContext?.GameBalance.ItemMapping;
    public int EloRating => GameContext?.PlayerState.EloRating ?? 0;
    public CampaignProgress? CampaignProgress => GameContext?.PlayerState.CampaignProgress;
    public IReadOnlyList<CarStateObject> Cars => GameContext?.Cars ?? [];
    public CarStateObject? CurrentCar => GameContext?.CurrentCar;
    public CarBalance? CurrentCarBalance => CurrentCar?.State.Balance;

    /// <summary>Whether the shop is open. It opens with the first car, because the car's price could otherwise be spent there.</summary>
    public bool HasShop => GameContext is not { Cars.Count: 0 };

    /// <summary>Whether the player can pay for any upgrade that can be installed in the current car.</summary>
    public bool HasAnyAvailableUpgradesForPurchase => CurrentCar is { } car
        && car.State.AllAvailableToInstallUpgrades.Any(upgrade => Inventory!.ContainsItemsArray(upgrade.InstallCost));

    /// <param name="id">Of the car itself, not of its model.</param>
    public CarStateObject? GetUserCarByServerId(string? id)
    {
        // Called by widgets in every frame, so without closures and enumerators.
        var cars = Cars;
        for (var i = 0; i < cars.Count; i++)
            if (cars[i].Id == id) return cars[i];
        return null;
    }

    /// <param name="carId">Of the model.</param>
    public bool HasCarByExternalId(string carId) => Cars.Any(car => car.State.ExternalId == carId);

    /// <summary>Whether the player has an unlock; always true if none is required.</summary>
    public bool HasUnlock(string? unlock) => string.IsNullOrWhiteSpace(unlock) || GameContext?.GrantedUnlocks.Contains(unlock) == true;
}
