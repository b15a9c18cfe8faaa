/*
 * Works out the price of a race from its mode and the player's car, and takes it from the
 * inventory. Check stores the price in a field and confirms that the player can pay it; Execute
 * charges that stored price, so it relies on a successful Check before it.
 */
using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Charges the tickets for a race that is about to start.</summary>
[method: JsonConstructor]
public sealed class InboxSpendRaceCostCommand(string raceModeName, string? carId, string? id, string? sender) : InboxCommand(id, sender)
{
    [JsonProperty] private string _raceModeName = raceModeName;
    [JsonProperty] private string? _carId = carId;

    private ItemAmount _cost = ItemAmount.None;

    /// <summary>
    /// Keeps only the record's name, since the command is serialized with names and ids; Check
    /// looks the record up again.
    /// </summary>
    public InboxSpendRaceCostCommand(RaceModeBalance raceMode, string? carId, string? id, string? sender) : this(raceMode.Name, carId, id, sender) { }

    protected override string CalculateSign() => Id + _raceModeName;

    protected override bool Check()
    {
        if (Array.Find(Context.GameBalance.RaceModes, mode => mode.Name == _raceModeName) is not { } raceMode)
        {
            Log.Debug($"Failed to find _raceMode for name : {_raceModeName}");
            return false;
        }
        if (Context.PlayerContext.FindCarObjectById(_carId) is not { } car)
        {
            Log.Debug($"Failed to find car with id: {_carId}");
            return false;
        }

        // A missing ticket configuration is logged but doesn't fail the check, because the cost is
        // then ItemAmount.None.
        if (raceMode.TicketConfig is null) Log.Debug($"Failed to find TicketConfig for _raceMode: {_raceModeName}");
        _cost = RaceHelper.GetRaceCost(car.State.Balance, raceMode);
        var canPay = Context.Inventory.ContainsItemAmount(_cost);
        Log.Debug(!canPay ? $"Race Confirmation failed. {_raceModeName} {_carId}"
            : _cost.Equals(ItemAmount.None) ? "No cost for the race."
            : "Player has the cost.");
        return canPay;
    }

    protected override void Execute() => Context.Inventory.Charge(_cost, ItemSourceType.RaceCost, _raceModeName);
}
