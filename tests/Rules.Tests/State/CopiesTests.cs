using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

/// <summary>The client and the back end each have a copy of the player's state, and run the same commands on it.</summary>
public class CopiesTests
{
    private readonly TestGame _backEnd = new();

    /// <param name="isReloaded">Whether the second copy is saved and loaded again between commands.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CopiesStayEqual(bool isReloaded)
    {
        var wear = _backEnd.Car.Balance.ClassRarityParams;
        (wear.DurabilityDecreaseBaseMin, wear.DurabilityDecreaseBaseMax) = (3, 20);
        wear.PvpConfig.WinReward = new WeightItemRewardBalance
        {
            Count = 1, WeightItems = [new(Of(Soft, 50), 5), new(Of(Hard, 20), 5), new(Of(Activity, 10), 5)],
        };
        foreach (var race in _backEnd.Balance.Game.CampaignRaces) race.FirstTimeReward = new RangeRewardBalance { RangeItems = [new(Soft, 50, 200)] };

        var client = new PlayedGame(_backEnd);
        var count = 0;
        foreach (var command in MixedCommands())
        {
            Assert.NotEqual("refused", _backEnd.Run(command, client));
            Assert.Equal(_backEnd.Describe(), client.Describe());

            var pause = TimeSpan.FromSeconds(100 * ++count);
            if (isReloaded) client.Reload();
            _backEnd.Pass(pause);
            client.Pass(pause);
        }

        Assert.Equal(30, count);
        Assert.Equal(_backEnd.Describe(), client.Describe());
        Assert.Equal(_backEnd.Context.Rand.State, client.Context.Rand.State);
    }

    [Fact]
    public void AJobEndsAtTheSameMomentWhateverTheClocksShow()
    {
        var client = new PlayedGame(_backEnd) { Now = PlayedGame.Start.AddSeconds(7) };
        _backEnd.Run(Upgrade("Engine_1_1"), client);
        _backEnd.Run(SkipUpgrade(minutesLeft: 0.5), client);

        Assert.Equal(_backEnd.Describe(), client.Describe());
    }

    private IEnumerable<Command> MixedCommands()
    {
        yield return new InboxAddItemsCommand([Of(Soft, 1000), Of(Hard, 100)], "id", "test");
        yield return new PlayerFinishTutorialCommand("shift");
        yield return new StartCampaignRaceCommand(new(1, 1, 1));
        yield return End("campaign", win: true);
        yield return new FinishCampaignRaceCommand(true);
        yield return Upgrade("Engine_1_1");
        yield return SkipUpgrade(minutesLeft: 2);
        yield return new InboxSpendRaceCostCommand("duel", TestGame.CarId, "id", "test");
        yield return End("duel", win: true);
        yield return new InboxAdjustPlayerEloRating(1200, true, "id", "test");
        yield return new CustomizationState.InboxWorkshopCarCustomize(
            "id", "test", TestGame.CarId, _backEnd.Car.Customization with { PaintColor = "#112233FF" }, TimeSpan.FromSeconds(5), 0.3f, 0.7f);
        yield return new CarTuningState.TuningCommand(TestGame.CarId, typeof(CarTuningNitroState), 0.123456789m);
        yield return new CarTuningState.CarGearboxTuningCommand(TestGame.CarId, typeof(CarTuningGearboxState), 3.7m, [3.1m, 2.2m]);
        yield return new UpdateMissionsStateCommand([MissionProgressState.Create("win_3", _backEnd.Now.AddDays(1))]);
        yield return new UpdateMissionProgressCommand("win_3", 3);
        yield return new ClaimMissionRewardCommand("win_3");
        yield return new ClaimDailyRewardCommand("step_20");
        yield return End("division", win: true);
        yield return new StartCampaignRaceCommand(new(1, 1, 2));
        yield return End("campaign", win: false);
        yield return new FinishCampaignRaceCommand(false);
        yield return new CarDurabilityState.InboxWorkshopCarMaintenance("id", "test", TestGame.CarId, MaintenanceType.Paid, 0.37f, 1.13f);
        yield return new InboxConfirmEntryStake("id", "test");
        yield return new InboxConfirmPlayerStakes([Of(Soft, 25)], "id", "test");
        yield return End("stakes", win: true);
        yield return new InboxAllocateStakes(true, "id", "test");
        yield return new RefreshDailyDealsShopCommand { GameTime = _backEnd.Now };
        yield return new TestDriveSettingsState.TestDriveSettingsChangedCommand(Distance.Distance18, true, Surface.WET_ASPHALT, false);
        yield return new ResetDailyMissionsCurrencyCommand();
        yield return new PlayerSelectCarCommand(TestGame.CarId);
    }

    private CarUpgradesState.InboxWorkshopCarUpgrade Upgrade(string step) =>
        new("id", "test", TestGame.CarId, "boxer_" + step, 8, 0.9f, 1.1f) { GameTime = _backEnd.Now };

    private InboxTimerSkip SkipUpgrade(double minutesLeft) =>
        new("id", "test", TestGame.CarId, _backEnd.Now, _backEnd.Now.AddMinutes(minutesLeft), DebugTimerType.Upgrade, false) { GameTime = _backEnd.Now };

    private static InboxRaceEndCommand End(string mode, bool win) => RaceEndTests.End(mode, win);
}
