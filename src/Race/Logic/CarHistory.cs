using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>A car's recent states and controls, from which it can be simulated again.</summary>
internal sealed class CarHistory
{
    /// <summary>About five seconds: a client's lead, plus the longest delay after which a correction is still useful.</summary>
    private const int Length = 256;

    private readonly CarServerState[] _recent = new CarServerState[Length];
    private readonly List<(long Tick, CarControl Control)> _controls = [];
    private CarServerState _initial;
    private long _lastTick = -1;

    public CarServerState? Last => _lastTick < 0 ? null : Slot(_lastTick);

    /// <summary>Records the car's state. Ticks must increase from call to call. The state of tick 0 is kept permanently.</summary>
    public void Record(long tick, CommonCar car)
    {
        Slot(tick) = new CarServerState(tick, 0, CarState.Create(car));
        _lastTick = tick;
    }

    /// <summary>Replaces the recorded state of a tick. Does nothing if there is none.</summary>
    public void Replace(long tick, CarState state)
    {
        if (GetState(tick) is not null) Slot(tick).CarState = state;
    }

    /// <summary>Returns the state at a tick; null if it was not recorded or is too old.</summary>
    public CarState? GetState(long tick)
    {
        if (tick < 0 || tick > _lastTick) return null;
        ref var recorded = ref Slot(tick);
        return recorded.FixedTick == tick ? recorded.CarState : null;
    }

    public void RecordControl(long tick, CarControl control)
    {
        if (control != CarControl.Unknown) _controls.Add((tick, control));
    }

    public bool HasControls(long firstTick, long lastTick) => _controls.Exists(control => control.Tick >= firstTick && control.Tick <= lastTick);

    /// <summary>Applies the recorded controls of a tick again, except for the launch: no car is simulated again from before its launch.</summary>
    public void ReplayControls(long tick, CommonCar car)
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
