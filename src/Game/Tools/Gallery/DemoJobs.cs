using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tools;

/// <summary>Brings the cars of a made-up player into the states that pages show.</summary>
internal static class DemoJobs
{
    extension(DemoPlayer player)
    {
        public CarStateObject Car(string asset) => player.Game.Cars.First(car => car.State.Balance.AssetName == asset);

        /// <summary>Lets an hour pass, so that no car of the player is in the workshop any more.</summary>
        public DemoPlayer FinishJobs()
        {
            player.Now += TimeSpan.FromHours(1);
            return player;
        }

        /// <param name="percent">Its condition.</param>
        public DemoPlayer Wear(string asset, int percent)
        {
            player.Car(asset).State.DurabilityState.SetDurabilityPercentage(percent / 100.0);
            return player;
        }

        /// <summary>Starts the next upgrade of a kind.</summary>
        public Task StartNext(string asset, UpgradeType type)
        {
            var car = player.Car(asset);
            var next = car.State.UpgradesState.GetSortedUpgrades(type).First(upgrade => !car.State.UpgradesState.IsInstalled(upgrade));
            return Services.UserWorkshop.StartUpgrade(car.Id, next.Name);
        }

        /// <summary>Installs the next upgrade of a kind, for coins that the player gets first.</summary>
        public async Task Install(string asset, UpgradeType type)
        {
            player.SetAmount("soft", 1_000_000);
            await player.StartNext(asset, type);
            player.FinishJobs();
        }

        /// <param name="left">Time until the car is ready.</param>
        public async Task Service(string asset, TimeSpan left)
        {
            player.SetAmount("soft", 1_000_000);
            await player.Execute(new CarDurabilityState.InboxWorkshopCarMaintenance("job", "gallery", player.Car(asset).Id, MaintenanceType.Paid, 1, 1));
            player.Now += player.Car(asset).State.DurabilityState.RemainingMaintenanceTime - left;
        }
    }
}
