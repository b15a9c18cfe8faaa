using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// Simulates the cars while they hold their revs on the line. Each player's pedal arrives as samples, late and in
/// parts, so each car is simulated separately, as far as its samples reach. Shortly after the start, all cars are
/// advanced to the current tick, and from then on they are simulated together.
/// </summary>
public sealed class StartSynchronization(DragRaceLogic race, RaceControlCars controls)
{
    private readonly List<StartRpmSynchronizer> _pedals = [];

    /// <summary>Whether all cars have reached the current tick.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The pedals, in the order of the cars.</summary>
    public IReadOnlyList<StartRpmSynchronizer> Pedals => _pedals;

    public void AddCar() => _pedals.Add(new StartRpmSynchronizer(RaceTiming.StartTicks));

    /// <summary>Whether samples can belong to this race. Their tick must be checked, because cars are simulated up to it.</summary>
    public bool IsPlausible(StartRpmSynchronizer part) =>
        race.IsMovedToStart(part.Tick) && part.Tick <= race.StartTick && part.StartIndex < RaceTiming.StartTicks;

    public void FixedUpdate(long tick)
    {
        if (!race.IsPrepared(tick)) return;
        if (race.IsAutoStarted(tick - RaceTiming.WaitingTicksForStartingCarsSync))
        {
            for (int i = 0; i < _pedals.Count; i++)
            {
                if (_pedals[i].Tick > 0) RunCar(i, tick);
                Log.Debug($"Apply start accel rpm status, car: {i}, active: {_pedals[i].CountActive}, " +
                    $"from: {race.MoveToStartTick} to tick: {controls.GetCarTickProcessed(i)}/{race.StartTick}");
            }
            IsDone = true;
        }
        else if (race.IsMovedToStart(tick))
        {
            RecordBots(tick);
            for (int i = 0; i < _pedals.Count; i++) FollowSamples(i, tick);
        }
    }

    private void RecordBots(long tick)
    {
        if (!race.IsSyncRmpStarted(tick)) return;
        foreach (var car in race.CarsAI)
        {
            var accelerator = car.PhysCar.Engine.Accelerator;
            accelerator.PreUpdate();
            var pedal = _pedals[race.GetCarIndex(car)];
            pedal.Tick = tick;
            pedal.SetAccel(tick - race.MoveToStartTick, accelerator.RawPedalInput);
        }
    }

    private void FollowSamples(int carIndex, long tick)
    {
        var pedal = _pedals[carIndex];
        if (pedal.Tick == 0) return;
        if (tick - pedal.Tick > RaceTiming.MaxWaitingRpmTicks)
        {
            Log.Debug($"Force prewarm start accel rpm status, car: {carIndex}, active: {pedal.CountActive}, force to tick: {tick}!");
            pedal.Tick = tick;
        }
        RunCar(carIndex, pedal.Tick - 1);
    }

    private void RunCar(int carIndex, long lastTick)
    {
        var car = race.GetCar(carIndex)!;
        long done = controls.GetCarTickProcessed(carIndex);
        for (long tick = done > 0 ? done + 1 : race.MoveToStartTick; tick <= lastTick; tick++)
        {
            if (_pedals[carIndex].GetAccel(tick - race.MoveToStartTick) is { } sample)
                car.PhysCar.Engine.Accelerator.InputRawValue(InputLimits.Pedal(sample));
            race.CarSimulation(car, tick);
            controls.ProcessForCar(carIndex, race, tick);
            race.CollectCarState(tick, carIndex);
            controls.SetCarTickProcessed(carIndex, tick);
        }
    }
}
