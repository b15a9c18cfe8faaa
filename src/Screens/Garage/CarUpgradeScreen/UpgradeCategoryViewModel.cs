using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

/// <summary>All upgrades of a kind; the current one is the first that is not installed.</summary>
public sealed class UpgradeCategoryViewModel
{
    public UpgradeCategoryViewModel(UpgradeType type, CarStateObject car, IWorkshopService workshop)
    {
        var state = car.State.UpgradesState;
        var steps = state.GetSortedUpgrades(type);
        (Type, TotalCount, CurrentCount) = (type, steps.Count, state.CountInstalled(type, includePending: false));
        if (steps.Count > 0) CurrentUpgrade = new(car, workshop, CurrentUpgradeBalance(state, steps));
    }

    public UpgradeType Type { get; }
    public int TotalCount { get; }
    public int CurrentCount { get; }

    /// <summary>Null for a car that has none of this kind.</summary>
    public UpgradeViewModel? CurrentUpgrade { get; }

    private static CarUpgradeBalance CurrentUpgradeBalance(CarUpgradesState state, IReadOnlyList<CarUpgradeBalance> steps) =>
        steps.FirstOrDefault(step => !state.IsInstalled(step)) ?? steps[^1];
}
