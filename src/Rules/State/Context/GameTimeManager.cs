using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Items;

namespace QVX.Cloud.Shared.Game;

/// <summary>The clock for a player's state, and the timers of its jobs.</summary>
public sealed class GameTimeManager(IServerTimeProvider timeProvider) : IGameTimers
{
    private readonly List<(object Parent, DateTime Time, Action Action)> _timers = [];

    public IServerTimeProvider TimeProvider { get; } = timeProvider;

    DateTime IGameTimers.Now => this.GetTime();

    public void AddTimer(object parent, DateTime time, Action? action)
    {
        if (action is null || time < this.GetTime()) return;

        var present = IndexOf(parent);
        if (present < 0) _timers.Add((parent, time, action));
        else _timers[present] = (parent, time, action);
    }

    public void ClearTimer(object parent)
    {
        var present = IndexOf(parent);
        if (present >= 0) _timers.RemoveAt(present);
    }

    /// <summary>Runs all timers that are due, the newest first. A timer that is set meanwhile waits for the next update.</summary>
    /// <returns>Whether anything was due.</returns>
    public bool Update()
    {
        var now = this.GetTime();
        List<Action>? due = null; // most updates find nothing
        for (var i = _timers.Count - 1; i >= 0; i--)
        {
            if (now < _timers[i].Time) continue;
            (due ??= []).Add(_timers[i].Action);
            _timers.RemoveAt(i);
        }
        foreach (var action in due ?? []) action.TryInvoke();
        return due is not null;
    }

    private int IndexOf(object parent) => _timers.FindIndex(timer => ReferenceEquals(timer.Parent, parent));
}

public static class GameTimeManagerExtensions
{
    /// <summary>Returns the current time for all rules. Without a manager, it is the device's time.</summary>
    public static DateTime GetTime(this GameTimeManager? manager) => manager?.TimeProvider?.GetTime() ?? CloudServerTimeProvider.DefaultTime;

    /// <summary>
    /// Returns the stored end of something that lasts for the given time. If it started while a device's clock was ahead,
    /// its end is too late once the clock is correct; in that case its full duration starts now.
    /// </summary>
    public static DateTime ClampFutureEnd(this DateTime end, TimeSpan length, DateTime now) =>
        end - now - length > TimeSpan.FromMinutes(1) ? now + length : end;
}
