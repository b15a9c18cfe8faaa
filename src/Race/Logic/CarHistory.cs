using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>A car's recent past, from which it can be run again, with the controls that were given.</summary>
internal sealed class CarHistory
{
    /// <summary>Five seconds: a client's lead and the slowest answer that is still worth a correction.</summary>
    private const int Length = 256;

    private readonly CarServerState[] _recent = new CarServerState[Length];
    private readonly List<(long Tick, CarControl Control)> _controls = [];
    private CarServerState _initial;
    private long _lastTick = -1;

    public CarServerState? Last => _lastTick < 0 ? null : Slot(_lastTick);

    /// <summary>Ticks rise from call to call. The state of tick 0 is kept for good.</summary>
    public void Record(long tick, CommonCar car)
    {
        Slot(tick) = new CarServerState(tick, 0, CarState.Create(car));
        _lastTick = tick;
    }

    /// <summary>Puts another past in the place of a recorded one; where there is none, nothing is recorded.</summary>
    public void Replace(long tick, CarState state)
    {
        if (At(tick) is not null) Slot(tick).CarState = state;
    }

    /// <summary>Null for a tick that was not recorded or is long past.</summary>
    public CarState? At(long tick)
    {
        if (tick < 0 || tick > _lastTick) return null;
        ref var recorded = ref Slot(tick);
        return recorded.FixedTick == tick ? recorded.CarState : null;
    }

    public void RememberControl(long tick, CarControl control)
    {
        if (control != CarControl.Unknown) _controls.Add((tick, control));
    }

    /// <summary>Gives the car the controls of a tick once more. Its launch is none of them: no car is run again from before it.</summary>
    public void RepeatControls(long tick, CommonCar car)
    {
        foreach (var (due, control) in _controls)
        {
            if (due != tick) continue;
            if (control == CarControl.GearUp) car.GearUpEngine();
            if (control == CarControl.Nitro) car.ActivateNitro();
        }
    }

    private ref CarServerState Slot(long tick)
    {
        if (tick == 0) return ref _initial;
        return ref _recent[tick % Length];
    }
}
