using Plugins.Vyro.Common.Models;

namespace QVX.Race;

/// <summary>What has to happen at which tick of a race.</summary>
public sealed class TickActions
{
    private readonly List<TickAction> _once = [];
    private readonly List<CarTickAction> _forCars = [];

    /// <summary>Runs once, at the first tick that reaches <paramref name="tick"/>.</summary>
    public void AddOnceTickAction(long tick, Action<long> action) => _once.Add(new TickAction(tick, action));

    /// <summary>Runs for every car, at exactly that tick; a tick that is jumped over never runs it.</summary>
    public void AddCarTickAction(long tick, Action<CommonCar, long> action) => _forCars.Add(new CarTickAction(tick, action));

    /// <summary>The newest due action runs first. One that an action adds meanwhile waits for the next call.</summary>
    public void ProcessOnceActions(long tick)
    {
        for (int i = _once.Count - 1; i >= 0; i--)
        {
            var (due, action) = _once[i];
            if (due > tick) continue;
            // Before the call: an action that fails must not come back at every tick.
            _once.RemoveAt(i);
            action(tick);
        }
    }

    public void ProcessCarActions(CommonCar car, long tick)
    {
        foreach (var (due, action) in _forCars)
        {
            if (due == tick) action(car, tick);
        }
    }

    private readonly record struct TickAction(long Tick, Action<long> Action);

    private readonly record struct CarTickAction(long Tick, Action<CommonCar, long> Action);
}
