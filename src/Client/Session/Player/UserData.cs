using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>
/// The signed-in player: the game state, the execution of commands, and events from the back end. There is one instance for the
/// whole run of the game, but the player may change. Screens change the state by commands only. For the game's thread only.
/// </summary>
public partial class UserData : IDisposable
{
    private readonly TimeProvider _time;
    private readonly IDisposable _timers;
    private ItemInventory? _inventory;
    private bool _isInitializing = true;

    public UserData(TimeProvider time)
    {
        _time = time;
        AsyncExecutionQueue = new(command => Executor.Execute(CreateEnvelop(command), CancellationToken.None));
        _timers = GameLoop.Current.Register(FrameStage.FixedStep, 0, RunTimers);
    }

    /// <summary>Raised when the player is ready, after a sign-in and after each reload.</summary>
    public event Action? OnInitialized;

    /// <summary>Raised for each new event of the player, whatever subscription has received it.</summary>
    public event Action<IAggregateEvent>? ServerEvent;

    /// <summary>Raised when the player's inventory changes, also by a reload.</summary>
    public event Action<ItemAmount, ItemSource>? ItemChanged;

    /// <summary>Null before the first sign-in.</summary>
    public GameAggregateJournal? Journal { get; private set; }

    public AggregateJournalRegistry JournalRegistry { get; private set; } = new();
    public ServerEventsSubscription Server { get; private set; } = null!;
    public ICommandsExecutor Executor { get; protected set; } = null!;
    public IAggregateRemoteClient AggregateClient { get; private set; } = null!;

    /// <summary>The queue of commands that no caller awaits.</summary>
    public GameCommandExecutionQueue AsyncExecutionQueue { get; }

    public virtual GameAggregate? Aggregate => Journal?.Aggregate;

    /// <summary>Null before the sign-in. A reload replaces it, so store ids, never the context.</summary>
    public GameContext? GameContext => Aggregate?.State;

    /// <summary>Like <see cref="GameContext"/>, for callers that know that a player is signed in.</summary>
    /// <exception cref="InvalidOperationException">No player is signed in.</exception>
    public GameContext Game => GameContext ?? throw NotSignedIn;

    private static InvalidOperationException NotSignedIn => new("No player is signed in.");

    /// <summary>Whether the player is loaded, and the services are initialized.</summary>
    public bool IsReady => GameContext is not null && !_isInitializing;

    /// <summary>
    /// Executes a command here and at the back end. What it changes can be read when this returns; the task fails when the
    /// command is refused.
    /// </summary>
    public Task Execute(Command command) => GameContext is null
        ? Task.FromException(NotSignedIn)
        : GameCommandExecutorExtensions.Execute(Executor, command);

    /// <summary>Wraps a command to send it to the player's game.</summary>
    public AggregateCommandEnvelop CreateEnvelop(IAggregateCommand command) => new(Aggregate?.Address, command)
    {
        Timestamp = new DateTimeOffset(Services.GetTime()).ToUnixTimeMilliseconds(),
    };

    /// <summary>Completes when the player is ready.</summary>
    public async Task AwaitUserState()
    {
        while (!IsReady) await Frame.Next();
    }

    public void Dispose()
    {
        _timers.Dispose();
        Server?.Dispose();
        Journal?.End();
    }

    private void RunTimers()
    {
        if (!IsReady) return;
        Services.Server.Clock.ResyncAfterClockChange();
        if (Game.TimeManager.Update()) Screens.ReportChange();
    }

    protected void OnServerEvent(object? sender, IAggregateEvent evt)
    {
        Screens.ReportChange();
        ServerEvent.TryInvoke(evt);
    }

    /// <summary>Subscribes to the inventory of the current state.</summary>
    protected void OnLoaded()
    {
        var before = _inventory;
        if (_inventory is not null) _inventory.ItemChanged -= OnItemChanged;
        _inventory = GameContext?.PlayerState.Inventory;
        if (_inventory is not null) _inventory.ItemChanged += OnItemChanged;
        if (before is not null && _inventory is not null) ReportDifference(before, _inventory);
        Screens.ReportChange();
    }

    /// <summary>Reports the changes that a load has brought, such as the price and goods of an order: orders send no events.</summary>
    private void ReportDifference(ItemInventory before, ItemInventory now)
    {
        foreach (var item in before.Items.Concat(now.Items).Select(amount => amount.Item!).Distinct())
            if (now.GetAmount(item) - before.GetAmount(item) is not 0 and var change) OnItemChanged(new(item, change), new(ItemSourceType.Shop, "shop"));
    }

    private void OnItemChanged(ItemAmount amount, ItemSource source) => ItemChanged.TryInvoke(amount, source);
}

public static partial class Services
{
    /// <summary>The current player, who has no game until the sign-in.</summary>
    public static UserData User => GetOrLoad(static () => new UserData(TimeProvider.System));

    /// <summary>The balance that the back end uses.</summary>
    public static GameBalance Balance => Server.GameBalance;

    /// <summary>Initializes states of others, such as a rival's car, with the rules as they apply to the current player.</summary>
    /// <exception cref="InvalidOperationException">No player is signed in.</exception>
    public static UnitInitializer ContextInitializer => User.Game.ContextInitializer;

    /// <summary>Returns the back end's time, as far as it is known.</summary>
    public static DateTime GetTime() => User.GameContext?.ServerTimeProvider.GetTime() ?? CloudServerTimeProvider.DefaultTime;
}
