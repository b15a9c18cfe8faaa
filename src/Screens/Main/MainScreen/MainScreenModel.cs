using QVX.Cloud.Shared.Data;

namespace QVX.UI;

public sealed class MainScreenModel
{
    /// <summary>Null for a player who has none yet.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool IsVisibleRaceButton { get; set; }
    public bool IsVisibleGarageButton { get; set; }
    public bool IsVisibleCarDealerButton { get; set; }

    /// <summary>There are tokens, or could be.</summary>
    public bool IsVisibleInventoryButton { get; set; }
    public bool HasAnyAvailableUpgradesForPurchase { get; set; }
    public bool HasNewClubNotification { get; set; }

    /// <summary>Below the player's name: his division and his club.</summary>
    public string UserLine { get; set; } = "";

    /// <summary>For new drivers; null until the shop has answered.</summary>
    public ShopItemModel? Offer { get; set; }

    /// <summary>Null until they are there, and for a player without any.</summary>
    public (int Done, int All, bool HasNews)? Missions { get; set; }
}
