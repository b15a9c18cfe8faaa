using Lanternfold.EventTracker;
using Vantra;

namespace QVX;

/// <summary>Reports something that happens in the game to the studio.</summary>
public interface IAnalyticEvent
{
    string EventName { get; }
}

/// <summary>An event that listens to the game until it is disposed. Its errors never stop the game.</summary>
public abstract class AnalyticEvent : IAnalyticEvent, IDisposable
{
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly List<Action> _unsubscribe = [];

    public abstract string EventName { get; }

    public void Dispose()
    {
        foreach (var unsubscribe in _unsubscribe) unsubscribe();
        _unsubscribe.Clear();
    }

    /// <param name="add">Subscribes the handler that it is given.</param>
    /// <param name="remove">Unsubscribes it again.</param>
    protected void On(Action<Action> add, Action<Action> remove, Action handler) => Enter(add, remove, () => Run(handler));

    /// <inheritdoc cref="On(Action{Action}, Action{Action}, Action)"/>
    protected void On<T>(Action<Action<T>> add, Action<Action<T>> remove, Action<T> handler) => Enter(add, remove, value => Run(() => handler(value)));

    /// <inheritdoc cref="On(Action{Action}, Action{Action}, Action)"/>
    protected void On<T1, T2>(Action<Action<T1, T2>> add, Action<Action<T1, T2>> remove, Action<T1, T2> handler) =>
        Enter(add, remove, (first, second) => Run(() => handler(first, second)));

    /// <inheritdoc cref="On(Action{Action}, Action{Action}, Action)"/>
    protected void On<T1, T2, T3>(Action<Action<T1, T2, T3>> add, Action<Action<T1, T2, T3>> remove, Action<T1, T2, T3> handler) =>
        Enter(add, remove, (first, second, third) => Run(() => handler(first, second, third)));

    protected static void Track(string eventName, IEventAttributes? attributes = null) => Services.Analytics.TrackYk(eventName, attributes);

    private void Enter<THandler>(Action<THandler> add, Action<THandler> remove, THandler handler)
    {
        add(handler);
        _unsubscribe.Add(() => remove(handler));
    }

    /// <summary>Runs the handler on the game's thread. Some events are static, and those of other games in the same process are ignored.</summary>
    private void Run(Action handler)
    {
        if (!GameLoop.IsGameThread)
        {
            _loop.Post(() => Run(handler));
            return;
        }
        if (GameLoop.Current != _loop) return;
        try
        {
            handler();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
