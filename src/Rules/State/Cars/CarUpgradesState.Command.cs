using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Data;

public sealed partial class CarUpgradesState
{
    /// <summary>Charges for an upgrade step and starts its installation, after the back end has reserved a place in a workshop.</summary>
    /// <param name="maxUpgradeLevel">The highest <see cref="CarUpgradeBalance.Order"/> that the workshop installs.</param>
    /// <param name="upgradeTimeModifier">The workshop's factor on the time.</param>
    /// <param name="costModifier">The workshop's factor on the price.</param>
    public sealed class InboxWorkshopCarUpgrade(
        string? id, string? sender, string? carObjectId, string upgradeId, int maxUpgradeLevel, float upgradeTimeModifier, float costModifier)
        : InboxCarCommand(carObjectId, id, sender), ICarUpgradeCommand
    {
        private ItemArray _modifiedCost = [];

        [JsonProperty] public string UpgradeId { get; set; } = upgradeId;
        [JsonProperty] public float UpgradeTimeModifier { get; set; } = upgradeTimeModifier;
        [JsonProperty] public float CostModifier { get; set; } = costModifier;
        [JsonProperty] public int MaxUpgradeLevel { get; set; } = maxUpgradeLevel;

        public CarUpgradeBalance CarUpgradeBalance { get; private set; } = null!;
        public TimeSpan UpgradeInstallDuration { get; private set; }

        protected override bool Check()
        {
            if (!base.Check()) return Refuse("car state is empty");
            if (CarState.Balance.Upgrades.Find(upgrade => upgrade.Name == UpgradeId) is not { } upgrade) return Refuse("can`t find balance");
            if (!CarState.UpgradesState.CanInstall(upgrade)) return Refuse("can`t install upgrade");

            Log.Debug($"Max upgrade level: {MaxUpgradeLevel}, current: {upgrade.Order}");
            if (MaxUpgradeLevel < upgrade.Order) return Refuse($"upgrade level is too high ({upgrade.Order} > {MaxUpgradeLevel})");

            if (!TryGetDuration(upgrade.InstallDuration, UpgradeTimeModifier, out var duration)) return Refuse($"the time modifier {UpgradeTimeModifier} is out of range");

            CarUpgradeBalance = upgrade;
            UpgradeInstallDuration = duration;
            _modifiedCost = upgrade.InstallCost.Clone();
            _modifiedCost.Multiply(CostModifier);
            return Context.Inventory.ContainsItemsArray(_modifiedCost) || Refuse($"doesn`t contains all items from {_modifiedCost}");
        }

        protected override void Execute()
        {
            Context.Inventory.Charge(_modifiedCost, ItemSourceType.CarUpgradeCost, CarUpgradeBalance.Name);
            CarState.UpgradesState.StartInstalling(this, UpgradeInstallDuration);
        }

        private static bool Refuse(string reason)
        {
            Log.Error($"{nameof(InboxWorkshopCarUpgrade)}: {reason}");
            return false;
        }
    }
}
