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
/// The one who is signed in: his game as it stands here, the road of his commands, and what the back end tells of him. There is one
/// for the whole run; whom it holds may change. Screens change him by commands only. Belongs to the game's thread.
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

    /// <summary>He can be played with: after a sign-in, and each time that he was read anew.</summary>
    public event Action? OnInitialized;

    /// <summary>Of any of his events that is news here, whatever subscription brought it.</summary>
    public event Action<IAggregateEvent>? ServerEvent;

    /// <summary>Of his inventory, also when a load has put another in its place.</summary>
    public event Action<ItemAmount, ItemSource>? ItemChanged;

    /// <summary>Null before the first sign-in.</summary>
    public GameAggregateJournal? Journal { get; private set; }

    public AggregateJournalRegistry JournalRegistry { get; private set; } = new();
    public ServerEventsSubscription Server { get; private set; } = null!;
    public ICommandsExecutor Executor { get; protected set; } = null!;
    public IAggregateRemoteClient AggregateClient { get; private set; } = null!;

    /// <summary>What is executed when its turn comes.</summary>
    public GameCommandExecutionQueue AsyncExecutionQueue { get; }

    public virtual GameAggregate? Aggregate => Journal?.Aggregate;

    /// <summary>Null before the sign-in. A reload puts another in its place: keep ids, never the context.</summary>
    public GameContext? GameContext => Aggregate?.State;

    /// <summary>The same, for whoever knows that somebody plays.</summary>
    /// <exception cref="InvalidOperationException">Nobody is signed in.</exception>
    public GameContext Game => GameContext ?? throw NobodyPlays;

    private static InvalidOperationException NobodyPlays => new("Nobody is signed in.");

    /// <summary>He is here, and everybody has been told.</summary>
    public bool IsReady => GameContext is not null && !_isInitializing;

    /// <summary>
    /// Executes a command here and at the back end. What it changes can be read when this returns; the task fails when the
    /// command is refused.
    /// </summary>
    public Task Execute(Command command) => GameContext is null
        ? Task.FromException(NobodyPlays)
        : GameCommandExecutorExtensions.Execute(Executor, command);

    /// <summary>A command on its way to his game.</summary>
    public AggregateCommandEnvelop CreateEnvelop(IAggregateCommand command) => new(Aggregate?.Address, command)
    {
        Timestamp = new DateTimeOffset(Services.GetTime()).ToUnixTimeMilliseconds(),
    };

    /// <summary>Completes when he can be played with.</summary>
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
        Services.Server.Clock.Watch();
        if (Game.TimeManager.Update()) Screens.ReportChange();
    }

    protected void OnServerEvent(object? sender, IAggregateEvent evt)
    {
        Screens.ReportChange();
        ServerEvent.TryInvoke(evt);
    }

    /// <summary>Follows the inventory of the state that is here now.</summary>
    protected void OnLoaded()
    {
        var before = _inventory;
        if (_inventory is not null) _inventory.ItemChanged -= OnItemChanged;
        _inventory = GameContext?.PlayerState.Inventory;
        if (_inventory is not null) _inventory.ItemChanged += OnItemChanged;
        if (before is not null && _inventory is not null) TellDifference(before, _inventory);
        Screens.ReportChange();
    }

    /// <summary>No event tells what an order has cost and brought: it comes with the load that follows.</summary>
    private void TellDifference(ItemInventory before, ItemInventory now)
    {
        foreach (var item in before.Items.Concat(now.Items).Select(amount => amount.Item!).Distinct())
            if (now.GetAmount(item) - before.GetAmount(item) is not 0 and var change) OnItemChanged(new(item, change), new(ItemSourceType.Shop, "shop"));
    }

    private void OnItemChanged(ItemAmount amount, ItemSource source) => ItemChanged.TryInvoke(amount, source);
}

public static partial class Services
{
    /// <summary>The one who plays. Until somebody signs in, he has no game.</summary>
    public static UserData User => FindOrLoad(static () => new UserData(TimeProvider.System));

    /// <summary>What designers set, as the back end goes by it.</summary>
    public static GameBalance Balance => Server.GameBalance;

    /// <summary>Joins states that aren't his, such as a rival's car, to the rules as they stand for him.</summary>
    /// <exception cref="InvalidOperationException">Nobody is signed in.</exception>
    public static UnitInitializer ContextInitializer => User.Game.ContextInitializer;

    /// <summary>The back end's clock, as well as it is known here.</summary>
    public static DateTime GetTime() => User.GameContext?.ServerTimeProvider.GetTime() ?? CloudServerTimeProvider.DefaultTime;
}
