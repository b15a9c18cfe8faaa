/*
 * Works out the ticket price of a race, which depends on the car in PvP and on the race mode
 * otherwise.
 */
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Helpers;

public static class RaceHelper
{
    /// <summary>Returns the tickets that a race costs, or <see cref="ItemAmount.None"/>.</summary>
    public static ItemAmount GetRaceCost(CarBalance carBalance, RaceModeBalance raceModeBalance)
    {
        var count = raceModeBalance.Mode == RaceMode.PvP ? GetPvpCostTicketCount(carBalance) : raceModeBalance.TicketCost;
        // A mode without a ticket item, or a count of 0 or less, makes the race free.
        return raceModeBalance.TicketConfig?.TicketItem is { } ticket && count > 0 ? new ItemAmount(ticket, count) : ItemAmount.None;
    }

    /// <summary>
    /// Missing parameters or PvP settings count as 0 tickets.
    /// </summary>
    public static decimal GetPvpCostTicketCount(CarBalance carBalance) => carBalance.ClassRarityParams?.PvpConfig?.TicketCost ?? 0;
}
