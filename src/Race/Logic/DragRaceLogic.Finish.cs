using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;

namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    /// <summary>The time in seconds that is recorded for a false start. It can never win: see <see cref="GetWinner"/>.</summary>
    private const float FalseStartTime = 1;

    /// <summary>Ticks after which a car with a false start stops revving.</summary>
    private const int FalseStartStopTicks = 51;

    /// <summary>Returns the finish time in seconds; 0 for a car that has not finished.</summary>
    public float GetFinishedTime(CommonCar? car) => Find(car)?.FinishedTime ?? 0;

    public bool CarIsFinished(int index) => CarIsFinished(GetCar(index));

    public bool CarIsFinished(CommonCar? car) => GetFinishedTime(car) > 0;

    public CarRaceStats GetRaceStats(CommonCar? car) => Find(car)?.Stats ?? CarRaceStats.Empty;

    /// <summary>
    /// Returns the index of the winner: the fastest car with a valid start, whatever time was recorded for
    /// a false start. −1 if no such car has finished, or if two have the same time.
    /// </summary>
    public int GetWinner()
    {
        var fair = _entries.Where(car => car.FinishedTime > 0 && !car.Car.IsFalseStart && !car.IsAbandoned).OrderBy(car => car.FinishedTime).ToList();
        bool isDraw = fair.Count > 1 && fair[0].FinishedTime == fair[1].FinishedTime;
        return fair.Count == 0 || isDraw ? -1 : _entries.IndexOf(fair[0]);
    }

    /// <summary>Returns the seconds to the finish at the current speed; <see cref="float.MaxValue"/> for a car that stands.</summary>
    public float GetTimeToFinishByCar(CommonCar car)
    {
        float velocity = car.PhysCar.GetRigidBody().velocity.X;
        return velocity == 0 ? float.MaxValue : (Distance - car.PositionByFrontWheel.X) / velocity;
    }

    /// <summary>Whether the car has crossed the line. The time of crossing assumes a constant speed over the last tick.</summary>
    public static bool CheckFinish(float position, float raceDistance, float velocity, float currentTime, out float time)
    {
        time = 0;
        if (position < raceDistance) return false;
        // If the car stands behind the line, the time of crossing cannot be calculated.
        time = velocity == 0 ? currentTime : (raceDistance - position) / velocity + currentTime;
        return true;
    }

    public bool CheckRaceEnd() => _entries.TrueForAll(car => car.FinishedTime > 0);

    /// <summary>Ends the race in its current state. Only the first call has an effect.</summary>
    public void ForceFinished()
    {
        if (IsRaceEnded) return;
        IsRaceEnded = true;
        OnRaceEnd?.Invoke(_raceLogicResult);
    }

    /// <summary>Ends the race for cars that will not finish any more, for example because their players have left.</summary>
    public void GiveUp(long tick)
    {
        if (IsRaceEnded) return;
        for (int i = 0; i < _entries.Count; i++)
        {
            if (_entries[i].FinishedTime > 0) continue;
            _entries[i].IsAbandoned = IsDriven?.Invoke(i) == false;
            RecordFinish(i, tick, MaxTimeRace);
        }
        _raceLogicResult.Tick = tick;
        ForceFinished();
    }

    private void RecordFinish(int index, long tick, float time)
    {
        var car = _entries[index];
        car.FinishedTime = time;
        _raceLogicResult.CarIdsToTime[index] = time;
        Log.Debug($"Car {index} finished: {time}, total ticks: {tick - StartTick}");
        OnCarFinished?.Invoke(tick, index, time);
    }

    private void CarsFinish(long tick)
    {
        if (IsRaceEnded) return;
        for (int i = 0; i < _entries.Count; i++) CarFinish(i, tick);

        if (!CheckRaceEnd()) return;
        _raceLogicResult.Tick = tick;
        ForceFinished();
    }

    private void CarFinish(int index, long tick)
    {
        var entry = _entries[index];
        var car = entry.Car;
        if (entry.FinishedTime <= 0)
        {
            if (car.IsFalseStart)
            {
                entry.FalseStartTick = tick;
                RecordFinish(index, tick, FalseStartTime);
            }
            else if (IsDriven?.Invoke(index) != false && CheckFinish(car.PositionByFrontWheel.X, Distance, car.PhysCar.GetRigidBody().velocity.X, GetRaceFixedTime(tick), out float time))
            {
                car.StopAcceleration(gear: 0);
                if (Distance >= DistanceUtils.ToValue(QVX.Distance.Distance1)) car.PhysCar.GetRigidBody().SetFinish();
                RecordFinish(index, tick, time);
            }
        }

        if (tick - entry.FalseStartTick >= FalseStartStopTicks)
        {
            entry.FalseStartTick = null;
            car.StopAcceleration(gear: 0);
        }
    }
}
