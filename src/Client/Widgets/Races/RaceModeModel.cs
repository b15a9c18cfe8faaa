using System.Globalization;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.UI;

/// <summary>A race mode as its card shows it: what it costs the player's car, and whether he may.</summary>
public sealed record RaceModeModel
{
    /// <param name="balance">None gives an empty card.</param>
    /// <param name="isUnlocked">The player holds what the mode asks for.</param>
    public RaceModeModel(RaceModeBalance? balance, CarBalance? carBalance, bool isUnlocked)
    {
        (Balance, IsUnlocked) = (balance, isUnlocked);
        if (balance is null) return;

        Title = balance.TitleId;
        // Only duels ask the car: everything else can be shown to a player without one.
        if (carBalance is null && balance.Mode == RaceMode.PvP) return;
        var cost = RaceHelper.GetRaceCost(carBalance!, balance);
        (Ticket, TicketCost) = (cost.Item, cost.Amount);
        if (Ticket is not null) TicketCostText = TicketCost.ToString(Ticket.AmountFormat, CultureInfo.CurrentCulture);
    }

    public RaceModeBalance? Balance { get; }

    /// <summary>A key.</summary>
    public string Title { get; } = "";

    /// <summary>None for a mode that costs nothing.</summary>
    public Item? Ticket { get; }

    public decimal TicketCost { get; }
    public string TicketCostText { get; } = "";

    /// <summary>As of the last <see cref="Update"/>.</summary>
    public bool IsNotEnoughTicket { get; private set; }

    public bool IsUnlocked { get; }

    /// <summary>Counts the player's tickets anew.</summary>
    public void Update()
    {
        if (Balance is not null) IsNotEnoughTicket = Ticket is not null && TicketCost > (Services.User.Inventory?.GetAmount(Ticket) ?? 0);
    }
}
