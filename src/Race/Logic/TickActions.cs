using Plugins.Vyro.Common.Models;

namespace QVX.Race;

/// <summary>Runs actions at given ticks of a race.</summary>
public sealed class TickActions
{
    private readonly List<TickAction> _once = [];
    private readonly List<CarTickAction> _forCars = [];

    /// <summary>Adds an action that runs once, at the first tick that reaches <paramref name="tick"/>.</summary>
    public void AddOnceTickAction(long tick, Action<long> action) => _once.Add(new TickAction(tick, action));

    /// <summary>Adds an action that runs for every car at exactly this tick. If the tick is skipped, the action never runs.</summary>
    public void AddCarTickAction(long tick, Action<CommonCar, long> action) => _forCars.Add(new CarTickAction(tick, action));

    /// <summary>Runs the actions that are due, the newest first. An action added meanwhile waits for the next call.</summary>
    public void ProcessOnceActions(long tick)
    {
        for (int i = _once.Count - 1; i >= 0; i--)
        {
            var (due, action) = _once[i];
            if (due > tick) continue;
            // Removed before the call, so that an action that fails is not repeated at every tick.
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

    /// <summary>Runs the actions that a car has missed so far.</summary>
    public void CatchUpCarActions(CommonCar car, long tick)
    {
        foreach (var (due, action) in _forCars)
        {
            if (due <= tick) action(car, tick);
        }
    }

    private readonly record struct TickAction(long Tick, Action<long> Action);

    private readonly record struct CarTickAction(long Tick, Action<CommonCar, long> Action);
}
