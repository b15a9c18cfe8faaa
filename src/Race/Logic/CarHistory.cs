using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;
using Vyro.Internal;

namespace QVX.Race;

/// <summary>
/// A car's recent past, from which it can be run again. Beside each snapshot stands what a snapshot leaves out: the nitro, and the
/// controls that were given.
/// </summary>
internal sealed class CarHistory
{
    /// <summary>Five seconds: a client's lead and the slowest answer that is still worth a correction.</summary>
    private const int Length = 256;

    private readonly Moment[] _recent = new Moment[Length];
    private readonly List<(long Tick, CarControl Control)> _controls = [];
    private Moment _initial;
    private long _lastTick = -1;

    public CarServerState? Last => _lastTick < 0 ? null : new CarServerState(_lastTick, 0, At(_lastTick)!.Value.State);

    /// <summary>Ticks rise from call to call. The moment of tick 0 is kept for good.</summary>
    public void Record(long tick, CommonCar car)
    {
        Slot(tick) = new Moment(tick, CarState.Create(car), car.PhysCar.Engine.Nitro.State);
        _lastTick = tick;
    }

    /// <summary>Puts another past in the place of a recorded one; without one nothing is recorded.</summary>
    public void Replace(long tick, CommonCar car)
    {
        if (At(tick) is not null) Slot(tick) = new Moment(tick, CarState.Create(car), car.PhysCar.Engine.Nitro.State);
    }

    public void Replace(long tick, CarState state)
    {
        if (At(tick) is { } moment) Slot(tick) = moment with { State = state };
    }

    public Moment? At(long tick)
    {
        if (tick < 0 || tick > _lastTick) return null;
        var moment = Slot(tick);
        return moment.Tick == tick && moment.State.State is not null ? moment : null;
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

    private ref Moment Slot(long tick)
    {
        if (tick == 0) return ref _initial;
        return ref _recent[tick % Length];
    }

    public readonly record struct Moment(long Tick, CarState State, NitroState Nitro);
}
