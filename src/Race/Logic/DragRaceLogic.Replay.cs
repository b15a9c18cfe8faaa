using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Net.Packets;

namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    /// <summary>Creates a race for one car with the fixed schedule of replays. The car may have been in a race before.</summary>
    public static DragRaceLogic CreateRaceForCar(CommonCar car, bool enableAI, float distance, bool isBurnout, bool isWetAsphalt)
    {
        car.IsStarted = false;
        car.IsFalseStart = false;
        var logic = new DragRaceLogic();
        logic.SetupRace(distance, isWetAsphalt, isBurnout);
        logic.AddCar("test", car, carId: null, enableAI, upgradesRandState: 0);
        logic.StartRaceAtOnce();
        return logic;
    }

    /// <summary>Replays a recorded race. Afterwards the car is back on the start line.</summary>
    /// <returns>The finish time in seconds, or 0 if the car did not finish within two minutes.</returns>
    public static float RunRace(CommonCar car, TrackSettings trackSettings, CarRaceDetails raceDetails)
    {
        var logic = CreateRaceForCar(car, enableAI: false, trackSettings.Distance, trackSettings.IsBurnout, trackSettings.IsWetAsphalt);
        logic.ApplyBurnout(car, InputLimits.Burnout(Fix64.FromRaw(raceDetails.Burnout)));

        // One tick can have two controls, a shift and nitro. Starts are never recorded: a
        // forged one that comes too early would end the race at once.
        var controls = (raceDetails.RaceActions ?? []).Where(action => (CarControl)action.Control != CarControl.Start)
            .ToLookup(action => action.Tick, action => (CarControl)action.Control);
        var pedals = new Dictionary<long, long>();
        foreach (var sample in raceDetails.StartAccelerations ?? []) pedals[sample.Tick] = sample.RawAcceleratorValue;

        return logic.RunCar(car,
            beforeTick: tick =>
            {
                if (pedals.TryGetValue(tick - logic.StartTick, out long pedal))
                    car.PhysCar.Engine.Accelerator.InputRawValue(InputLimits.Pedal(pedal));
            },
            afterTick: tick =>
            {
                foreach (var control in controls[tick - logic.StartTick]) logic.ApplyControl(car, control, tick);
            });
    }

    /// <summary>Simulates the race as fast as possible until it ends or reaches its time limit.</summary>
    internal float RunCar(CommonCar car, Action<long>? beforeTick = null, Action<long>? afterTick = null)
    {
        for (long tick = 1; !IsRaceEnded && GetRaceFixedTime(tick - 1) < MaxTimeRace; tick++)
        {
            beforeTick?.Invoke(tick);
            FixedUpdate(tick);
            afterTick?.Invoke(tick);
        }

        // Prepares the car for another run, including its nitro.
        ResetCarToInitialState(car);
        return GetFinishedTime(car);
    }
}
