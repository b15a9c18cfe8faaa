/*
 * Turns a workshop's offer into a running maintenance in two steps that must run in order. Check
 * works out the price and duration from the balance and the two modifiers, and keeps them in the
 * command. Execute relies on these results: it charges the price, then hands the command to the
 * enclosing durability state, which sets the end time and the timer.
 */
using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Data;

public sealed partial class CarDurabilityState
{
    /// <summary>Charges for a maintenance and starts it, after the back end has reserved a place in a workshop.</summary>
    /// <param name="maintenanceTimeModifier">The workshop's factor on the time.</param>
    /// <param name="costModifier">The workshop's factor on the price.</param>
    public sealed class InboxWorkshopCarMaintenance(
        string? id, string? sender, string? carObjectId, MaintenanceType maintenanceType, float maintenanceTimeModifier, float costModifier)
        : InboxCarCommand(carObjectId, id, sender)
    {
        private ItemArray _modifiedCost = [];

        public static event Action<InboxWorkshopCarMaintenance>? Maintenance;

        [JsonProperty] public MaintenanceType MaintenanceType { get; set; } = maintenanceType;
        [JsonProperty] public float MaintenanceTimeModifier { get; set; } = maintenanceTimeModifier;
        [JsonProperty] public float CostModifier { get; set; } = costModifier;

        /// <summary>
        /// Null until the check succeeds; StartMaintenance reads the type and the durability to
        /// restore from it.
        /// </summary>
        public CarMaintenanceBalance MaintenanceBalance { get; private set; } = null!;
        public TimeSpan MaintenanceDuration { get; private set; }

        protected override bool Check()
        {
            if (!base.Check()) return false;
            if (Context.GameBalance.GetMaintenanceForTypeOrDefault(MaintenanceType) is not { } maintenance)
                return Refuse("Unable to get maintenance balance.");
            if (!MaintenanceHelper.CanStartMaintenance(Context, CarState, maintenance)) return Refuse("Can't start maintenance.");

            // The price is scaled before the inventory is searched, so the player needs the same
            // amount that is charged later.
            _modifiedCost = [MaintenanceHelper.GetMaintenanceCost(CarState, maintenance)];
            _modifiedCost.Multiply(CostModifier);
            if (!Context.Inventory.ContainsItemsArray(_modifiedCost))
                return Refuse($"Not enough items for maintenance, required: {_modifiedCost}");

            // The usual duration depends on the current wear, so it is worked out before the
            // maintenance changes the state.
            var usual = MaintenanceHelper.GetMaintenanceDuration(CarState.Balance, maintenance, CarState.DurabilityState.DurabilityPercentage);
            if (!TryGetDuration(usual, MaintenanceTimeModifier, out var duration)) return Refuse($"The time modifier {MaintenanceTimeModifier} is out of range.");
            MaintenanceDuration = duration;
            MaintenanceBalance = maintenance;
            return true;
        }

        protected override void Execute()
        {
            Context.Inventory.Charge(_modifiedCost, ItemSourceType.CarMaintenanceCost, MaintenanceBalance.Name);
            // The end counts from the command's issue time: 30 minutes issued at 12:00 end at
            // 12:30, even if executed at 12:05. If that time has passed, the maintenance completes
            // at once.
            CarState.DurabilityState.StartMaintenance(this, MaintenanceDuration);
            // Raised last, so that handlers find the price paid and the durability state updated.
            if (!Context.SuppressEvents) Maintenance.TryInvoke(this);
        }

        private static bool Refuse(string reason)
        {
            Log.Error(reason);
            return false;
        }
    }
}
