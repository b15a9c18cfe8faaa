using System.Globalization;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.UI;

/// <summary>A race mode as shown on its card: its ticket cost for the player's car, and whether it is unlocked.</summary>
public sealed record RaceModeModel
{
    /// <param name="balance">Null creates an empty card.</param>
    /// <param name="isUnlocked">Whether the player has the unlock that the mode requires.</param>
    public RaceModeModel(RaceModeBalance? balance, CarBalance? carBalance, bool isUnlocked)
    {
        (Balance, IsUnlocked) = (balance, isUnlocked);
        if (balance is null) return;

        Title = balance.TitleId;
        // Only the cost of duels depends on the car; all others can be shown without one.
        if (carBalance is null && balance.Mode == RaceMode.PvP) return;
        var cost = RaceHelper.GetRaceCost(carBalance!, balance);
        (Ticket, TicketCost) = (cost.Item, cost.Amount);
        if (Ticket is not null) TicketCostText = TicketCost.ToString(Ticket.AmountFormat, CultureInfo.CurrentCulture);
    }

    public RaceModeBalance? Balance { get; }

    /// <summary>Localization key.</summary>
    public string Title { get; } = "";

    /// <summary>Null for a free mode.</summary>
    public Item? Ticket { get; }

    public decimal TicketCost { get; }
    public string TicketCostText { get; } = "";

    /// <summary>Whether the player had too few tickets at the last <see cref="Update"/>.</summary>
    public bool IsNotEnoughTicket { get; private set; }

    public bool IsUnlocked { get; }

    /// <summary>Compares the cost with the player's current tickets.</summary>
    public void Update()
    {
        if (Balance is not null) IsNotEnoughTicket = Ticket is not null && TicketCost > (Services.User.Inventory?.GetAmount(Ticket) ?? 0);
    }
}
