using System.Reflection;
using System.Runtime.CompilerServices;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregate.Events.Nft;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class GameAggregateTests
{
    private readonly TestGame _game = new();

    [Fact]
    public async Task ACommandChangesNothingBeforeItsEventIsApplied()
    {
        var evt = await _game.Aggregate.Execute(new SetRaceServerRegionCommand("eu"));
        Assert.Null(_game.Context.SelectedRaceServerRegion);
        _game.Aggregate.Apply(evt!);
        Assert.Equal("eu", _game.Context.SelectedRaceServerRegion);

        Assert.Null(await _game.Aggregate.Execute(new UpdateVersionCommand("1.2"))); // handled by the back end
        _game.Aggregate.Apply(new KickedFromClubEvent()); // handled by the club service
        _game.Aggregate.Apply(new VersionUpdated("1.2"));
        Assert.Equal("1.2", _game.Player.Version);
    }

    [Fact]
    public void ACompletedRepairIsAppliedBeforeTheWearOfTheNextRace()
    {
        _game.Car.DurabilityState.SetDurabilityUnits(60);
        _game.Run(new CarDurabilityState.InboxWorkshopCarMaintenance("id", "test", TestGame.CarId, MaintenanceType.Paid, 1, 1));
        _game.Now += TimeSpan.FromHours(1); // nothing has processed due timers since then
        _game.Aggregate.Apply(new GameCommandExecutedEvent { CommandExecuted = RaceEndTests.End("campaign") });
        Assert.Equal(90, _game.Car.DurabilityState.DurabilityUnits);
    }

    [Fact]
    public async Task ARefusalIsTheCauseOfTheFailure()
    {
        var error = await Assert.ThrowsAsync<TargetInvocationException>(() => _game.Aggregate.Execute(new PlayerSelectCarCommand("ghost")));
        Assert.Equal($"Failed to execute command {typeof(PlayerSelectCarCommand).FullName}. Command check failed.", error.InnerException!.Message);

        error = Assert.Throws<TargetInvocationException>(() =>
            _game.Aggregate.Apply(new GameCommandExecutedEvent { CommandExecuted = new PlayerSelectCarCommand("ghost") }));
        Assert.Equal($"Failed to apply changes from command {typeof(PlayerSelectCarCommand).FullName}", error.InnerException!.Message);
    }

    [Fact]
    public void AnEventHandlerThatFailsStopsNeitherTheCommandNorTheOthers()
    {
        var heard = new List<Command>();
        Action<GameAggregate, Command> broken = (_, _) => throw new InvalidOperationException("listener"),
            sound = (game, command) => { if (game == _game.Aggregate) heard.Add(command); };
        GameAggregate.OnCommandExecuted += broken + sound;
        try
        {
            Assert.Equal("TutorialSteps[0] shift", _game.Run(new PlayerFinishTutorialCommand("shift")));
            Assert.IsType<PlayerFinishTutorialCommand>(Assert.Single(heard));

            _game.Context.SuppressEvents = true;
            _game.Run(new PlayerFinishTutorialCommand("launch"));
            Assert.Single(heard);
        }
        finally
        {
            GameAggregate.OnCommandExecuted -= broken + sound;
        }
    }

    [Fact]
    public async Task ANotificationHasTheSameIdEverywhereAndIsMarkedReadByIt()
    {
        var other = new TestGame();
        var won = (await _game.Aggregate.Execute(new PlayerWonDivisionCommand(3, "pro", 7, [Of(Soft, 5)])))!;
        _game.Aggregate.Apply(won);
        _game.Aggregate.Apply(won);
        other.Aggregate.Apply(won);

        var (first, second) = (_game.Player.Notifications[0], _game.Player.Notifications[1]);
        Assert.NotEqual(first.NotificationId, second.NotificationId);
        Assert.Equal(first.NotificationId, other.Player.Notifications[0].NotificationId);

        other.Aggregate.Apply((await _game.Aggregate.Execute(new NotificationReadCommand(first.NotificationId)))!);
        Assert.True(other.Player.Notifications[0].IsRead);
        var error = await Assert.ThrowsAsync<TargetInvocationException>(() => _game.Aggregate.Execute(new NotificationReadCommand("none")));
        Assert.Equal("Can't find notification none", error.InnerException!.Message);
    }

    [Fact]
    public void TheMarketplaceAddsLocksAndRemovesCars()
    {
        _game.Aggregate.Apply(new NftItemBought("new", NftItemType.Car));
        _game.Aggregate.Apply(new NftItemBought("garage", NftItemType.Workshop));
        Assert.Equal([TestGame.CarId, "new"], _game.Context.PlayerContext.CarsIds);

        _game.Aggregate.Apply(new NftItemListedOnMarket(TestGame.CarId, NftItemType.Car));
        Assert.True(_game.Car.IsLocked);
        _game.Aggregate.Apply(new NftItemRemovedFromMarket(TestGame.CarId, NftItemType.Car));
        Assert.False(_game.Car.IsLocked);

        _game.Aggregate.Apply(new NftItemSold(TestGame.CarId, NftItemType.Car));
        Assert.Empty(_game.Context.Cars);
        Assert.Equal(["new"], _game.Context.PlayerContext.CarsIds);
        var error = Assert.Throws<TargetInvocationException>(() => _game.Aggregate.Apply(new NftItemSold("new", NftItemType.Car)));
        Assert.Equal($"Can't find car new in player's {TestGame.PlayerId} cars", error.InnerException!.Message);
        Assert.Equal(["new"], _game.Context.PlayerContext.CarsIds);
    }

    [Fact]
    public void TheSaleOfTheSelectedCarSelectsAnotherOne()
    {
        _game.AddCar("other", "swift");
        _game.Aggregate.Apply(new NftItemSold(TestGame.CarId, NftItemType.Car));
        Assert.Equal("other", _game.Context.CurrentCar?.Id);
    }

    [Fact]
    public void ThePublishersBalancesAppearInTheInventory()
    {
        _game.Aggregate.Apply(new OrvaneStateUpdated(new OrvanePlayerState { Currencies = [new("HARD", 77)] }));
        Assert.Equal(77, _game.Context.Inventory.GetAmount(Hard));
        Assert.False(_game.Context.OrvanePlayerState.IsDummy);
    }

    [Fact]
    public void AClientCannotSendCommandsOfTheBackEnd()
    {
        var accepted = MarkedTypesLocator<IAggregateCommand>.Types.Where(type => type.Assembly == typeof(Command).Assembly)
            .Where(type => ClientCommands.IsAccepted((IAggregateCommand)RuntimeHelpers.GetUninitializedObject(type))).ToArray();

        // Before you add a command here, consider what players could do who send it themselves, at any time they like.
        Assert.Equal(
            [
                "CarGearboxTuningCommand", "ClaimDailyRewardCommand", "ClaimMissionRewardCommand", "FinishCampaignRaceCommand", "GrantUnlockCommand",
                "IncrementLimitedPurchaseCommand", "InitializeGameContextCommand", "NotificationReadCommand", "PlayerFinishTutorialCommand",
                "PlayerResetTutorialCommand", "PlayerSelectCarCommand", "PurchaseProductCommand", "PvpMakeStakeCommand", "RevalidateOrvaneStateCommand",
                "SetRaceServerRegionCommand", "StartCampaignRaceCommand", "TestDriveSettingsChangedCommand", "TuningCommand", "UpdateMissionProgressCommand",
                "UpdateVersionCommand",
            ],
            accepted.Select(type => type.Name).Order(StringComparer.Ordinal));
        Assert.DoesNotContain(accepted, type => type.IsAssignableTo(typeof(InboxCommand)) || type.IsAssignableTo(typeof(AdminCommand)));
        Assert.False(ClientCommands.IsAccepted(new PlayerState.UpdateOrvaneAccountCommand(OrvaneAccount.Empty, new())));
    }

    [Fact]
    public async Task TheStateOfADuelFollowsItsEvents()
    {
        var match = new PvpAggregate();
        match.Apply(new PvpServerStartedEvent("ip", "1", "key"));
        Assert.Null(match.State);

        OpponentMatchingDetails[] players = [new("ann", "t1", "c1", "boxer", "duel", 1000, 5), new("bob", "t2", "c2", "swift", "duel", 1000, 5)];
        match.Apply(PvpInitializedEvent.Failed(players, "too late"));
        Assert.Equal(("Pvp-", null), (match.Address, match.State!.StakesPod));

        match.Apply(PvpInitializedEvent.Succeeded(players, "m", "eu", "ip", "5004", "key", null, new MatchStakesPod { Turn = 1 }));
        match.Apply(PvpStakesStatusEvent.Fail("not your turn"));
        match.Apply(new FinishStakesEvent());
        match.Apply(new PvpStakesStatusEvent(new MatchStakesPod { Turn = 1 })); // a delayed event
        Assert.Equal(("Pvp-m", "not your turn"), (match.Address, match.State.ErrorMessage));
        Assert.True(match.State.StakesPod is { Turn: 1, Finished: true });
        Assert.Equal([new("ann", "t1", "c1"), new("bob", "t2", "c2")], match.State.GetPlayersPods()!);
        Assert.Null(await match.Execute(new PvpMakeStakeCommand("m", "ann", ItemAmount.None)));
    }
}
