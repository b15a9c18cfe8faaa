using Balance;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Game;

/// <summary>
/// A player's state with everything that its rules need: the configuration, the clock and the
/// reward generator. Not thread-safe, except for the pending commands.
/// </summary>
public sealed class GameContext : IInventoryContext
{
    private readonly Lock _pendingCommandsLock = new();

    public GameContext(StateSnapshot stateSnapshot, BalanceDatabase balance, IServerTimeProvider serverTimeProvider)
    {
        StateSnapshot = stateSnapshot;
        GameBalance = balance.Get<GameBalance>();
        BalanceUrls = balance.Definitions;
        ServerTimeProvider = serverTimeProvider;
        TimeManager = new GameTimeManager(serverTimeProvider);

        ContextInitializer = new UnitInitializer(GameBalance, TimeManager);
        ContextInitializer.InitializeContextUnits(PlayerContext);
        PlayerState.Inventory.Initialize(this, GameBalance, OrvanePlayerState);
        PlayerState.StakesState.Initialize(GameBalance);
        PlayerState.MissionsState.Initialize(GameBalance, TimeManager.GetTime());
        RewardGenerator = new RewardGenerator(Rand);
    }

    public StateSnapshot StateSnapshot { get; }
    public GameBalance GameBalance { get; }

    /// <summary>
    /// Whether this copy suppresses the rules' static events, which are meant for the player's client. The copy of a back end
    /// always does, and the client's does while it repeats changes whose events were already raised.
    /// </summary>
    public bool SuppressEvents
    {
        get => ContextInitializer.SuppressEvents;
        set => ContextInitializer.SuppressEvents = value;
    }

    /// <summary>The files that the configuration was loaded from.</summary>
    public string[] BalanceUrls { get; }

    public IServerTimeProvider ServerTimeProvider { get; }
    public GameTimeManager TimeManager { get; }
    public UnitInitializer ContextInitializer { get; }

    /// <summary>Every draw affects the player's next rewards. Screens must use <see cref="Game.RewardGenerator.Preview"/>.</summary>
    public RewardGenerator RewardGenerator { get; }

    public PlayerContextState PlayerContext => StateSnapshot.PlayerContext;
    public LocalState LocalState => StateSnapshot.LocalState;
    public OrvanePlayerState OrvanePlayerState => StateSnapshot.OrvanePlayerState;
    public OrvaneAccount OrvaneAccount => PlayerContext.OrvaneAccount;
    public string PlayerId => PlayerContext.Player.Id;
    public PlayerState PlayerState => PlayerContext.Player.State;
    public IInventory Inventory => PlayerState.Inventory;
    public List<string> GrantedUnlocks => PlayerState.GrantedUnlocks;
    public List<CarStateObject> Cars => PlayerContext.Cars;
    public Rand Rand => PlayerState.Random;

    /// <summary>Null for a player without a car.</summary>
    public CarStateObject? CurrentCar => PlayerContext.FindCarObjectById(PlayerState.SelectedCarId);

    public string? SelectedRaceServerRegion
    {
        get => PlayerContext.SelectedRaceServerRegion;
        set => PlayerContext.SelectedRaceServerRegion = value;
    }

    IGameTimers IInventoryContext.TimeManager => TimeManager;
    List<TicketStorage> IInventoryContext.TicketStorages => PlayerState.TicketStorages;

    public CarStateObject AddCar(string id, int serialNumber, CarState carState)
    {
        var car = StateObject.CreateObject<CarStateObject>(id, PlayerId, carState);
        car.SerialNumber = serialNumber;
        PlayerContext.CarsIds.Add(id);
        Cars.Add(car);
        OnNewObject(car);
        SelectCarIfNone();
        return car;
    }

    /// <summary>Selects another car if the selected one is gone, or none ever was. Without one, the player could neither race nor choose a car.</summary>
    public void SelectCarIfNone()
    {
        if (FindCarToSelect() is { } next) PlayerState.SelectedCarId = next.Id;
    }

    /// <summary>Returns null if a car is selected, or the player has none.</summary>
    public CarStateObject? FindCarToSelect() => CurrentCar is null ? Cars.MinBy(static car => car.State.IsLocked) : null;

    public void OnNewObject(StateObject added) => ContextInitializer.TryInitializeObject(added.Id, added.StateRecord);

    public void AddPendingCommands(params Command[] commands)
    {
        lock (_pendingCommandsLock) LocalState.PendingCommands = [.. LocalState.PendingCommands, .. commands];
    }

    /// <summary>Removes commands by reference, not by equality.</summary>
    public void RemovePendingCommands(IEnumerable<Command> commands)
    {
        var removed = commands.ToHashSet();
        lock (_pendingCommandsLock) LocalState.PendingCommands = LocalState.PendingCommands.FindAll(command => !removed.Contains(command));
    }
}
