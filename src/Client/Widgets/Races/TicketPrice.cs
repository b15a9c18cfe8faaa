using Balance.Assets;
using Vantra.Ui;

namespace QVX.UI;

public static class TicketPrice
{
    /// <summary>Shows a race's ticket cost on its start button, in red if the player has too few tickets.</summary>
    public static void ShowCost(this Button button, RaceModeModel race) =>
        (button.EndIcon, button.EndText, button.EndColor) = (race.Ticket?.Icon.LoadSprite(), race.TicketCostText, race.IsNotEnoughTicket ? Style.BadText : null);
}
