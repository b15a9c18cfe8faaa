using Balance.Assets;
using Vantra.Ui;

namespace QVX.UI;

public static class TicketPrice
{
    /// <summary>Writes what a race costs on the button that starts it, red for who has too few tickets.</summary>
    public static void ShowCost(this Button button, RaceModeModel race) =>
        (button.EndIcon, button.EndText, button.EndColor) = (race.Ticket?.Icon.LoadSprite(), race.TicketCostText, race.IsNotEnoughTicket ? Style.BadText : null);
}
