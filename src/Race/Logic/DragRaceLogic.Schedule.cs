namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    private const long NotSet = -1;

    public long PrepareTick { get; private set; } = NotSet;

    public long BurnoutTick { get; private set; } = NotSet;

    public long MoveToStartTick { get; private set; } = NotSet;

    public long StartTick { get; private set; } = NotSet;

    public long AutoStartTick { get; set; } = NotSet;

    /// <summary>The tick from which the cars hold their revs on the line.</summary>
    public long SyncStartRpmTick => MoveToStartTick;

    /// <param name="burnoutTick">The end of the burnout; 0 or less for a race without one.</param>
    public void StartRace(long prepareTick, long startTick, long burnoutTick, long moveToStartTick, long autoStartTick)
    {
        PrepareTick = prepareTick;
        StartTick = startTick;
        BurnoutTick = burnoutTick;
        MoveToStartTick = moveToStartTick;
        AutoStartTick = autoStartTick;

        _actions.AddOnceTickAction(prepareTick, _ => _simulationEnabled = true);
        _actions.AddOnceTickAction(startTick, tick => OnStart?.Invoke(tick));
        if (burnoutTick > 0)
        {
            _actions.AddCarTickAction(prepareTick, (car, tick) =>
            {
                Log.Debug($"<color=green>StartBurnoutCar({GetCarIndex(car)}, {tick})</color>");
                car.StartEngine();
                car.StartBurnout();
            });
            _actions.AddCarTickAction(burnoutTick, (car, tick) =>
            {
                Log.Debug($"<color=green>BurnoutTiresCar({GetCarIndex(car)}, {tick})</color>");
                car.StopBurnout();
                car.StopAcceleration(gear: 1);
            });
        }
        _actions.AddCarTickAction(moveToStartTick, (car, tick) =>
        {
            Log.Debug($"<color=green>MovedToStartCar({GetCarIndex(car)}, {tick})</color>");
            ResetCarToInitialState(car);
            car.StartEngine();
            var burnout = Entry(car).Stats.Burnout;
            Log.Debug($"<color=green>ApplyBurnout({GetCarIndex(car)}, {(float)burnout})</color>");
            car.ApplyBurnout(burnout);
        });
        _actions.AddCarTickAction(autoStartTick, (car, tick) =>
        {
            Log.Debug($"<color=green>AutoStartCar({GetCarIndex(car)}, {tick})</color>");
            StartCar(car, tick);
        });

        DriverAi ??= new StandardDriverAi();
        foreach (var car in _entries) car.Stats.SetStartTick(startTick);
    }

    /// <summary>Runs what the cars have missed if the race was scheduled after its phases had begun.</summary>
    public void CatchUp(long tick)
    {
        foreach (var car in _cars) _actions.CatchUpCarActions(car, tick);
    }

    /// <summary>Sets the schedule of a race that does not wait for players.</summary>
    internal void StartRaceAtOnce()
    {
        if (HasBurnout) StartRace(prepareTick: 1, startTick: 1001, burnoutTick: 501, moveToStartTick: 751, autoStartTick: 1002);
        else StartRace(prepareTick: 1, startTick: 251, burnoutTick: NotSet, moveToStartTick: 1, autoStartTick: 252);
    }

    public bool IsPrepared(long tick) => PrepareTick >= 0 && tick >= PrepareTick;

    public bool IsBurnouted(long tick) => BurnoutTick >= 0 && tick >= BurnoutTick;

    public bool IsMovedToStart(long tick) => MoveToStartTick >= 0 && tick >= MoveToStartTick;

    /// <summary>Whether the cars hold their revs on the line.</summary>
    public bool IsSyncRmpStarted(long tick) => IsMovedToStart(tick) && (StartTick < 0 || tick < StartTick);

    public bool IsStarted(long tick) => StartTick >= 0 && tick >= StartTick;

    public bool IsAutoStarted(long tick) => AutoStartTick >= 0 && tick >= AutoStartTick;

    /// <summary>Whether the cars shake with their revving engines. In a race without a burnout, they do so from the beginning.</summary>
    public bool IsShakingSimulated(long tick) => tick > BurnoutTick && tick < StartTick;

    public float GetTimeToStart(long tick) => (StartTick - tick) * FixedDeltaTimeSec;

    public float GetRaceFixedTime(long tick) => (tick - StartTick) * FixedDeltaTimeSec;

    /// <summary>Returns the race time, which is interpolated between ticks and never decreases.</summary>
    public float GetRaceTime(IMainLoop loop) =>
        GetRaceFixedTime(loop.FixedTick) + Math.Clamp(loop.TimeSinceStartSec - loop.FixedTimeSinceStartSec, 0, FixedDeltaTimeSec);
}
