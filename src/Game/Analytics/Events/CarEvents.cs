/*
 * Reports upgrades, changes of look, repairs and tuning of cars. Each listener subscribes in its
 * constructor through On, which runs the handler on the game's thread and logs its exceptions, and
 * the handler turns the game's data into attributes for the inherited Track. Upgrades, looks and
 * repairs are reported as they happen. Tuning is the exception: changes gather in a dictionary
 * until the user's TuningsApplied event sends and clears them.
 */
using System.Globalization;
using Lanternfold.EventTracker;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;

namespace QVX;

public sealed class AnalyticsCarUpgrade : AnalyticEvent
{
    public AnalyticsCarUpgrade()
    {
        // The event is static and would keep this listener reachable until Dispose. Both lambdas
        // receive the same delegate, which is what lets the removal find the handler that was
        // added.
        On<string, CarUpgradesState, CarUpgradeBalance>(
            static handler => CarUpgradesState.InstallStarted += handler, static handler => CarUpgradesState.InstallStarted -= handler, OnInstallStarted);
        On<string, CarUpgradesState, CarUpgradeBalance>(
            static handler => CarUpgradesState.InstallCompleted += handler, static handler => CarUpgradesState.InstallCompleted -= handler, OnInstallCompleted);
    }

    public override string EventName => "car_upgrade";

    private void OnInstallStarted(string carId, CarUpgradesState state, CarUpgradeBalance upgrade) => Track("install_started", carId, state, upgrade);
    private void OnInstallCompleted(string carId, CarUpgradesState state, CarUpgradeBalance upgrade) => Track("install_completed", carId, state, upgrade);

    /// <summary>
    /// Reads the state when the handler runs. The level counts installed upgrades of the same type
    /// without pending ones, the time is cut to whole seconds (90.7 becomes 90), and the club is
    /// null while there are no club details.
    /// </summary>
    private void Track(string action, string carId, CarUpgradesState state, CarUpgradeBalance upgrade) => Track(EventName, new EventAttributes
    {
        { "car_id", carId },
        { "action", action },
        { "upgrade_category", upgrade.Base.Type },
        { "upgrade_tier", upgrade.Tier.NameId },
        { "upgrade_level", state.CountInstalled(upgrade.Base.Type, includePending: false) },
        { "time", (long)state.RemainingTime.TotalSeconds },
        { "club_id", Services.Club.CurrentClubDetails?.Tag },
    });
}

/// <summary>A part that is replaced is in both events: the new one was put on, the old one taken off.</summary>
public sealed class AnalyticsCarCustomize : AnalyticEvent
{
    public AnalyticsCarCustomize() => On<CustomizationState.InboxWorkshopCarCustomize>(
        static handler => CustomizationState.InboxWorkshopCarCustomize.CustomizationApply += handler,
        static handler => CustomizationState.InboxWorkshopCarCustomize.CustomizationApply -= handler,
        command =>
        {
            // Going from wing A to wing B reports B as installed here and A as removed below.
            // Parts without a variant name are left out, so merely taking a wing off yields an
            // empty set here and only the second event is sent.
            Track(EventName, command.CarId, GetCustomAttributes(command.OldCustomization, command.Customization));
            // The same comparison with its arguments swapped: what the old look has and the new
            // one does not.
            Track(EventNameDeInstall, command.CarId, GetCustomAttributes(command.Customization, command.OldCustomization));
        });

    public override string EventName => "customization_installed";
    public static string EventNameDeInstall => "customization_deinstalled";

    /// <summary>Returns what the new look has and the current one does not, by part.</summary>
    public static Dictionary<string, string> GetCustomAttributes(Customize currentCustomization, Customize newCustomization) =>
        CustomizationExtensions.GetCustomizeDifferences(currentCustomization, newCustomization)
            .Where(item => !string.IsNullOrEmpty(item.CustomizationVariantName))
            .ToDictionary(item => item.CustomizationPart.ToString(), item => item.CustomizationVariantName!);

    /// <summary>
    /// Sends nothing for an empty set, so a change that only adds parts causes no removal event.
    /// </summary>
    private static void Track(string name, string? carId, Dictionary<string, string> parts)
    {
        if (parts.Count > 0) Track(name, new EventAttributes { { "car_id", carId }, { "customization_id", parts } });
    }
}

public sealed class AnalyticsDurabilityRepair : AnalyticEvent
{
    public AnalyticsDurabilityRepair() => On<CarDurabilityState.InboxWorkshopCarMaintenance>(
        static handler => CarDurabilityState.InboxWorkshopCarMaintenance.Maintenance += handler,
        static handler => CarDurabilityState.InboxWorkshopCarMaintenance.Maintenance -= handler,
        command => Track(EventName, new EventAttributes { { "car_id", command.CarId }, { "free", command.MaintenanceType == MaintenanceType.Free } }));

    public override string EventName => "durability_repair";
}

/// <summary>Collects the changes of a visit to the tuning screen, and sends them together.</summary>
public sealed class AnalyticsTuningUpdated : AnalyticEvent
{
    /// <summary>
    /// Largest difference that still counts as no change: from 0.5 to 0.5005 is ignored, from 0.5
    /// to 0.502 is kept.
    /// </summary>
    private const float Tolerance = .001f;

    /// <summary>
    /// Values to be sent, by reported setting name. Both handlers run on the game's thread through
    /// On, which is why there is no lock.
    /// </summary>
    private readonly Dictionary<string, string> _tuningsExecuted = [];

    public AnalyticsTuningUpdated()
    {
        On<CarTuningState.TuningCommand>(
            static handler => CarTuningState.TuningCommand.TuningExecuted += handler,
            static handler => CarTuningState.TuningCommand.TuningExecuted -= handler, OnTuningExecuted);
        var user = Services.User;
        On(handler => user.TuningsApplied += handler, handler => user.TuningsApplied -= handler, OnTuningsApplied);
    }

    public override string EventName => "tuning_setting_updated";

    private void OnTuningExecuted(CarTuningState.TuningCommand command)
    {
        // The event comes before the command takes effect.
        if (Math.Abs(command.State.GetValue() - (float)command.Value) <= Tolerance) return;
        // The final drive is sent as a number with two decimals, the other two as percentages. The
        // invariant culture keeps the decimal point the same in all languages.
        var (name, value) = command.State switch
        {
            CarTuningGearboxState => ("final_drive", command.Value.ToString("0.00", CultureInfo.InvariantCulture)),
            CarTuningPowerTractionState => ("power_grip", ToPercent(command.Value)),
            CarTuningNitroState => ("q2z", ToPercent(command.Value)),
            _ => ("", ""),
        };
        // A later change of the same setting replaces the earlier one, so only the last value is
        // sent, even if it equals the one the visit began with.
        _tuningsExecuted[name] = value;
    }

    private void OnTuningsApplied()
    {
        if (_tuningsExecuted.Count == 0) return;
        // Sends a copy, because the Clear below would otherwise also empty the map that was just
        // handed over.
        Track(EventName, new EventAttributes { { "new_settings", new Dictionary<string, string>(_tuningsExecuted) } });
        _tuningsExecuted.Clear();
    }

    /// <summary>
    /// Maps -1 to 1 onto 0 to 100: -1 gives 0, 0 gives 50 and 1 gives 100. The cast cuts off the
    /// fraction, so 0.25 gives 62, not 62.5.
    /// </summary>
    private static string ToPercent(decimal value) => ((int)((value + 1) / 2 * 100)).ToString(CultureInfo.InvariantCulture);
}
