using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregate.Events.Nft;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>
/// A player's game. Every <see cref="Command"/> is processed in two steps. The first only checks it. The second
/// checks it again, because time has passed or this is another copy, and executes it.
/// </summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class GameAggregate : IAggregate<GameContext>, IAggregateMethods<GameAggregate>
{
    /// <summary>Raised after a command has changed the state, unless the copy is quiet.</summary>
    public static event Action<GameAggregate, Command>? OnCommandExecuted;

    public static AggregateMethodRegistry<GameAggregate> Methods { get; } = new AggregateMethodRegistry<GameAggregate>.Builder()
        .Executes<Command>((game, command) => game.ExecuteGameContextCommand(command))
        .Executes<SetRaceServerRegionCommand>((game, command) => game.RaceServerSelectRegion(command))
        .Executes<PlayerWonDivisionCommand>((game, command) => game.PlayerWonDivision(command))
        .Executes<NotificationReadCommand>((game, command) => game.NotificationRead(command))
        .Applies<GameCommandExecutedEvent>((game, evt) => game.GameContextCommandExecuted(evt))
        .Applies<RaceServerRegionSelectedEvent>((game, evt) => game.RaceServerRegionSelected(evt))
        .Applies<PlayerWonDivisionEvent>((game, evt) => game.PlayerWonDivision(evt))
        .Applies<NotificationReadEvent>((game, evt) => game.NotificationRead(evt))
        .Applies<OrvaneStateUpdated>((game, evt) => game.OrvaneStateUpdated(evt))
        .Applies<VersionUpdated>((game, evt) => game.VersionUpdated(evt))
        .Applies<DivisionRaceFinished>((game, evt) => game.SubdivisionCompleted(evt))
        .Applies<NftItemBought>((game, evt) => game.NftItemBought(evt))
        .Applies<NftItemSold>((game, evt) => game.NftItemSold(evt))
        .Applies<NftItemListedOnMarket>((game, evt) => game.NftItemListedOnMarket(evt))
        .Applies<NftItemRemovedFromMarket>((game, evt) => game.NftItemRemovedFromMarket(evt))
        .Build();

    public string? Address { get; set; }
    public GameContext? State { get; set; }

    private GameContext Loaded => State ?? throw new InvalidOperationException($"The game of player {Address} has no state");

    public GameCommandExecutedEvent ExecuteGameContextCommand(Command command)
    {
        // Timers that are due must run before the command. Otherwise copies that check the clock at different moments would diverge.
        Loaded.TimeManager.Update();
        if (!command.Check(Loaded))
            throw new InvalidOperationException($"Failed to execute command {command.GetType().FullName}. Command check failed.");

        Log.Debug($"Create command: {command}");
        return new GameCommandExecutedEvent { CommandExecuted = command };
    }

    public RaceServerRegionSelectedEvent RaceServerSelectRegion(SetRaceServerRegionCommand command) => new(command.RaceServerRegion);

    public PlayerWonDivisionEvent PlayerWonDivision(PlayerWonDivisionCommand command) =>
        new(command.SeasonNumber, command.SubdivisionCode, command.LeaderboardPlace, command.Reward, RandomSource.NewId());

    public NotificationReadEvent NotificationRead(NotificationReadCommand command) => FindNotification(command.NotificationId) is null
        ? throw new InvalidOperationException($"Can't find notification {command.NotificationId}")
        : new(command.NotificationId);

    public void GameContextCommandExecuted(GameCommandExecutedEvent evt)
    {
        Loaded.TimeManager.Update();
        var command = evt.CommandExecuted;
        if (!command.Check(Loaded)) throw new InvalidOperationException($"Failed to apply changes from command {command.GetType().FullName}");

        Log.Debug($"Create event: {command}");
        command.Execute(Loaded);
        if (!Loaded.SuppressEvents) OnCommandExecuted.TryInvoke(this, command);
    }

    public void RaceServerRegionSelected(RaceServerRegionSelectedEvent evt)
    {
        Log.Debug($"Process {evt}");
        Loaded.SelectedRaceServerRegion = evt.SelectedRegion;
    }

    public void PlayerWonDivision(PlayerWonDivisionEvent evt) => Loaded.PlayerState.Notifications.Add(new PlayerRewardNotify
    {
        // The id must be the same on every copy, because it tells the others which notification was read.
        NotificationId = string.IsNullOrEmpty(evt.NotificationId) || FindNotification(evt.NotificationId) is not null
            ? RandomSource.NewId()
            : evt.NotificationId,
        SeasonNumber = evt.SeasonNumber,
        SubdivisionCode = evt.SubdivisionCode,
        LeaderboardPlace = evt.LeaderboardPlace,
        Reward = evt.Reward ?? [],
    });

    public void NotificationRead(NotificationReadEvent evt)
    {
        if (FindNotification(evt.NotificationId) is { } notification) notification.IsRead = true;
    }

    public void OrvaneStateUpdated(OrvaneStateUpdated evt)
    {
        Loaded.StateSnapshot.OrvanePlayerState = evt.OrvanePlayerState;
        Loaded.Inventory.OrvaneStateUpdated(evt.OrvanePlayerState);
    }

    public void VersionUpdated(VersionUpdated evt) => Loaded.PlayerState.Version = evt.Version;

    public void SubdivisionCompleted(DivisionRaceFinished evt) => Loaded.PlayerState.FinishedSubdivisions.AddRange(evt.FinishedSubdivisions ?? []);

    /// <summary>Only adds the id. The car itself comes with the next load.</summary>
    public void NftItemBought(NftItemBought evt)
    {
        if (evt.Type == NftItemType.Car) Loaded.PlayerContext.CarsIds.Add(evt.ItemId);
    }

    public void NftItemSold(NftItemSold evt)
    {
        if (evt.Type != NftItemType.Car) return;
        var car = GetCar(evt);
        Loaded.PlayerContext.CarsIds.Remove(evt.ItemId);
        Loaded.Cars.Remove(car);
        Loaded.SelectCarIfNone();
    }

    public void NftItemListedOnMarket(NftItemListedOnMarket evt) => LockCar(evt, true);

    public void NftItemRemovedFromMarket(NftItemRemovedFromMarket evt) => LockCar(evt, false);

    private void LockCar(NftItemStatusChangedEvent evt, bool isLocked)
    {
        if (evt.Type == NftItemType.Car) GetCar(evt).State.Lock(isLocked);
    }

    private CarStateObject GetCar(NftItemStatusChangedEvent evt) => Loaded.PlayerContext.FindCarObjectById(evt.ItemId)
        ?? throw new InvalidOperationException($"Can't find car {evt.ItemId} in player's {Address} cars");

    private IPlayerNotifyItem? FindNotification(string? id) => Loaded.PlayerState.Notifications.Find(notification => notification.NotificationId == id);
}

public static class GameAggregateMethodExtensions
{
    /// <summary>Whether the command could be executed now.</summary>
    public static bool Check(this GameAggregate aggregate, Command command) => command.Check(aggregate.State!);
}
