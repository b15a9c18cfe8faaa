using QVX.Cloud.Shared.Data;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.UI;

public sealed class CarDealerScreenModel
{
    public List<DealerData.DealerCar> Cars { get; set; } = [];

    /// <summary>The one that is looked at; null when nothing is on sale.</summary>
    public CarDealerScreenModelSelectedCar? CurrentCar { get; set; }
    public bool IsPurchaseInProgress { get; set; }

    /// <summary>The details are open.</summary>
    public bool VisibleCarDescription { get; set; }

    /// <summary>Not for who has to buy his first car.</summary>
    public bool IsBackButtonVisible { get; set; }
    public bool HasShop { get; set; }

    /// <summary>The list begins at its start again.</summary>
    public bool ResetScroll { get; set; }
}

/// <param name="CarState">Nobody's: as the platform shows it.</param>
/// <param name="OpensAfter">The race that must be won first; null when the car is open.</param>
public sealed record CarDealerScreenModelSelectedCar(DealerData.DealerCar DealerCar, CarState CarState, bool CanBuy, CampaignRaceBalance? OpensAfter);
