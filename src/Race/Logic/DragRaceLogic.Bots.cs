using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    private Action<CommonCar, CarControl>? _carControlAIAction;

    /// <summary>
    /// Sets a handler that gets the bots' controls instead of the cars. A server
    /// schedules them for a later tick and sends them to its clients.
    /// </summary>
    public void SetActionAI(Action<CommonCar, CarControl>? action) => _carControlAIAction = action;

    /// <summary>Runs the bots' AI. A bot is launched by the automatic start and begins to shift a second later.</summary>
    public void ProcessAI(long tick)
    {
        if (!IsPrepared(tick) || DriverAi is null) return;
        foreach (var car in _carsAI)
        {
            if (CarIsFinished(car)) continue;
            if (IsAutoStarted(tick - FirstDelayGearUpForAI)) InputControlAIProcessor(car, DriverAi.ProcessCarControlAI(car, tick), tick);
            else if (IsSyncRmpStarted(tick)) car.Accelerate = DriverAi.ProcessStartAccelAI(car, tick);
            else if (BurnoutTick > 0 && tick < BurnoutTick) car.Accelerate = DriverAi.ProcessBurnoutAccelAI(car, tick);
        }
    }

    private void InputControlAIProcessor(CommonCar car, CarControl control, long tick)
    {
        if (control == CarControl.Unknown) return;
        if (_carControlAIAction is null) ApplyControl(car, control, tick);
        else _carControlAIAction(car, control);
    }
}
