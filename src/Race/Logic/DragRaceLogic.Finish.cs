using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;

namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    /// <summary>Seconds that a false start is entered with. It is no time to win with: see <see cref="GetWinner"/>.</summary>
    private const float FalseStartTime = 1;

    /// <summary>Ticks after which a false-started car gives up its revs.</summary>
    private const int FalseStartStopTicks = 51;

    /// <summary>Seconds; 0 for a car that has not finished.</summary>
    public float GetFinishedTime(CommonCar? car) => Find(car)?.FinishedTime ?? 0;

    public bool CarIsFinished(int index) => CarIsFinished(GetCar(index));

    public bool CarIsFinished(CommonCar? car) => GetFinishedTime(car) > 0;

    public CarRaceStats GetRaceStats(CommonCar? car) => Find(car)?.Stats ?? CarRaceStats.Empty;

    /// <summary>
    /// The index of the car that won: the fastest of those that started fairly, whatever a false start was entered with.
    /// −1 when nobody has finished so, or two in the same time.
    /// </summary>
    public int GetWinner()
    {
        var fair = _entries.Where(car => car.FinishedTime > 0 && !car.Car.IsFalseStart && !car.IsAbandoned).OrderBy(car => car.FinishedTime).ToList();
        bool isDraw = fair.Count > 1 && fair[0].FinishedTime == fair[1].FinishedTime;
        return fair.Count == 0 || isDraw ? -1 : _entries.IndexOf(fair[0]);
    }

    /// <summary>Seconds at the present speed; the largest number for a car that stands.</summary>
    public float GetTimeToFinishByCar(CommonCar car)
    {
        float velocity = car.PhysCar.GetRigidBody().velocity.X;
        return velocity == 0 ? float.MaxValue : (Distance - car.PositionByFrontWheel.X) / velocity;
    }

    /// <summary>Whether the line is crossed, and the moment of it: the speed is taken as constant over the last tick.</summary>
    public static bool CheckFinish(float position, float raceDistance, float velocity, float currentTime, out float time)
    {
        time = 0;
        if (position < raceDistance) return false;
        // A car that stands behind the line tells nothing of when it crossed.
        time = velocity == 0 ? currentTime : (raceDistance - position) / velocity + currentTime;
        return true;
    }

    public bool CheckRaceEnd() => _entries.TrueForAll(car => car.FinishedTime > 0);

    /// <summary>Ends the race as it stands. Only the first call counts.</summary>
    public void ForceFinished()
    {
        if (IsRaceEnded) return;
        IsRaceEnded = true;
        OnRaceEnd?.Invoke(_raceLogicResult);
    }

    /// <summary>Ends the race for cars that will not arrive any more, as when nobody drives them.</summary>
    public void GiveUp(long tick)
    {
        if (IsRaceEnded) return;
        for (int i = 0; i < _entries.Count; i++)
        {
            if (_entries[i].FinishedTime > 0) continue;
            _entries[i].IsAbandoned = IsDriven?.Invoke(i) == false;
            EnterFinish(i, tick, MaxTimeRace);
        }
        _raceLogicResult.Tick = tick;
        ForceFinished();
    }

    private void EnterFinish(int index, long tick, float time)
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
                EnterFinish(index, tick, FalseStartTime);
            }
            else if (IsDriven?.Invoke(index) != false && CheckFinish(car.PositionByFrontWheel.X, Distance, car.PhysCar.GetRigidBody().velocity.X, GetRaceFixedTime(tick), out float time))
            {
                car.StopAcceleration(gear: 0);
                if (Distance >= DistanceUtils.ToValue(QVX.Distance.Distance1)) car.PhysCar.GetRigidBody().SetFinish();
                EnterFinish(index, tick, time);
            }
        }

        if (tick - entry.FalseStartTick >= FalseStartStopTicks)
        {
            entry.FalseStartTick = null;
            car.StopAcceleration(gear: 0);
        }
    }
}
