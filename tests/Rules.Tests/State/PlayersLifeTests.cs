using Balance;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Tests.State;

/// <summary>A player's first days with the real configuration. The test also does what the back end would do between commands.</summary>
public class PlayersLifeTests
{
    private const string CarId = "first";

    private readonly PlayedGame _game = new(Load());

    private GameBalance Balance => _game.Context.GameBalance;
    private CarState Car => _game.Context.CurrentCar!.State;
    private decimal Money => _game.Context.Inventory.GetAmount(Balance.ItemMapping.SoftCurrencyItem);

    [Fact]
    public void APlayerBuysACarRacesAndUpgradesAndPaintsIt()
    {
        BuyFirstCar();
        foreach (var mission in Balance.Missions) _game.Player.MissionsState.Add(MissionProgressState.Create(mission.Name, _game.Now.AddDays(1)));

        var firstChapter = Balance.CampaignRaces.Select(race => new CampaignRace(race)).Where(race => race is { ClassOrder: 1, ChapterOrder: 1 }).ToArray();
        foreach (var race in firstChapter)
        {
            var before = Money;
            Race(race);
            Assert.Equal(race, _game.Player.CampaignProgress.LatestPassedRace);
            Assert.True(Money > before);
        }
        Assert.Equal(firstChapter.Length, Car.CarStatistics.Mileage);
        Assert.Contains(Balance.RaceModes, mode => _game.Context.GrantedUnlocks.Contains(mode.UnlockRequired ?? ""));

        Upgrade();
        Paint();
        Repair();
        ClaimMissions(firstChapter.Length);

        _game.Reload(away: TimeSpan.FromDays(1));
        Assert.Equal((1, 1), (Car.UpgradesState.CountInstalled(UpgradeType.Engine, false), Car.DurabilityState.DurabilityPercentage));
        Assert.Equal("#D9381EFF", Car.Customization.PaintColor);
    }

    private void BuyFirstCar()
    {
        var offer = Balance.CarDealerCars.MinBy(offer => offer.Cost.Amount)!;
        Assert.True(_game.Context.Inventory.ContainsItemAmount(offer.Cost));
        Do(new InboxAdjustCurrencyCommand("price", offer.Cost.Negate(), "dealer"));
        _game.Context.AddCar(CarId, 0, new CarState(offer.Car.Id, false, ""));
        Do(new PlayerSelectCarCommand(CarId));
    }

    private void Race(CampaignRace race)
    {
        var mode = Balance.GetRaceByMode(RaceMode.Campaign).Name;
        Do(new StartCampaignRaceCommand(race));
        Do(new InboxSpendRaceCostCommand(mode, CarId, "start", "races"));
        var result = new PlayerRaceResultDetails(PlayedGame.PlayerId, 15, 0, "PERFECT", 0, ["GOOD", "PERFECT"], CarId);
        var details = new RaceDetails(
            "race", mode, RaceType.Local, RaceMode.Campaign, [new(PlayedGame.PlayerId, CarId)], new RaceResult("race", PlayedGame.PlayerId, [result]));
        Do(new InboxRaceEndCommand(details, false, "end", "races"));
        Do(new FinishCampaignRaceCommand(true));
    }

    private void Upgrade()
    {
        var step = Car.AllAvailableToInstallUpgrades.First(step => step.Base.Type == UpgradeType.Engine);
        Earn(step.InstallCost);
        Do(new CarUpgradesState.InboxWorkshopCarUpgrade("job", "workshop", CarId, step.Name, Balance.PersonalWorkshop.UpgradeSlotMaxUpgrade, 1, 1));
        Assert.True(Car.UpgradesState.IsInstalling(step));
        _game.Pass(step.InstallDuration);
        Assert.Equal(step.Value, Car.UpgradesState.GetInstalledValueFor(UpgradeType.Engine));
    }

    private void Paint()
    {
        var look = Car.Customization with { PaintColor = "#D9381EFF", PaintMaterial = PaintFinishType.METALLIC };
        var job = new CustomizationState.InboxWorkshopCarCustomize("job", "workshop", CarId, look, Balance.PersonalWorkshop.DefaultCustomizeTime, 1, 1);
        while (!job.Check(_game.Context)) Race(new(1, 1, 1));
        Do(job);
        Assert.Equal(look, Car.Customization);
    }

    private void Repair()
    {
        var job = new CarDurabilityState.InboxWorkshopCarMaintenance("job", "workshop", CarId, MaintenanceType.Paid, 1, 1);
        Assert.True(Car.DurabilityState.DurabilityPercentage < 1);
        while (!job.Check(_game.Context)) Race(new(1, 1, 1));
        Do(job);
        _game.Pass(Car.DurabilityState.MaintenanceDuration);
        Assert.Equal(Balance.GetCarById(Car.ExternalId).Durability, Car.DurabilityState.DurabilityUnits);
    }

    private void ClaimMissions(int wins)
    {
        var mission = Array.Find(Balance.Missions, mission => mission.TriggerType == MissionTriggerType.WinRace && mission.TargetAmount <= wins)!;
        Do(new UpdateMissionProgressCommand(mission.Name, wins));
        Do(new ClaimMissionRewardCommand(mission.Name));
        Do(new ClaimDailyRewardCommand(Balance.DailyMissionsRewards.MinBy(step => step.CurrencyRequired)!.Name));
    }

    private void Earn(ItemArray price)
    {
        while (!_game.Context.Inventory.ContainsItemsArray(price)) Race(new(1, 1, 1));
    }

    private void Do(Command command) => Assert.NotEqual("refused", _game.Run(command));

    private static BalanceDatabase Load()
    {
        using var package = File.OpenRead(Path.Combine(AppContext.BaseDirectory, "content", "Balance", "Generated", "BalancePackageData.package"));
        return BalanceDatabase.LoadFromSources(new BalanceSource("", package));
    }
}
