using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>The race as the server runs it: what happens on its ticks, without the network.</summary>
public sealed partial class RaceServerUpdater : IUpdateMainLoop
{
    private long _autoLaunchTick = long.MaxValue;

    public RaceServerUpdater()
    {
        Controls = new RaceControlCars(isServer: true);
        Start = new StartSynchronization(DragRace, Controls);
        DragRace.IsDriven = IsDriven;
    }

    /// <summary>Before the ticks of a pass: the moment to hear what players have sent.</summary>
    public event Action? OnUpdate;

    /// <summary>At the end of every tick, also while nobody races.</summary>
    public event Action<long>? OnFixedUpdate;

    public DragRaceLogic DragRace { get; } = new();

    public RaceControlCars Controls { get; }

    public StartSynchronization Start { get; }

    public RaceSeats Seats { get; } = new();

    public long LastFixedTick { get; private set; }

    public bool RaceIsLaunched { get; private set; }

    public bool StartingCarsWereSync => Start.IsDone;

    /// <summary>The car's index, or −1 for a car that is in the race already.</summary>
    public int AddCar(string playerId, string carName, CommonCar car, string? carId, bool enableAI, ulong upgradeRandState)
    {
        int carIndex = DragRace.AddCar(carName, car, carId, enableAI, upgradeRandState);
        if (carIndex < 0) return carIndex;
        Seats.AddPlayer(playerId);
        Start.AddCar();
        return carIndex;
    }

    public string GetPlayerId(int carIndex) => Seats.GetPlayerId(carIndex);

    /// <summary>From now on the race waits for its players, but not for ever.</summary>
    public void InitAutoLaunchRace()
    {
        RaceIsLaunched = false;
        _autoLaunchTick = LastFixedTick + RaceTiming.AutoLaunchOnlineRaceTicks;
    }

    /// <summary>Sets the schedule once every player is ready or the waiting is over; null before.</summary>
    public LaunchPacket? TryLaunch()
    {
        bool allReady = DragRace.CountRealPlayers > 0 && Seats.CountReady >= DragRace.CountRealPlayers;
        if (RaceIsLaunched || (!allReady && LastFixedTick < _autoLaunchTick)) return null;

        long launch = LastFixedTick + RaceTiming.LaunchDelayTicks;
        long burnout = DragRace.HasBurnout ? launch + RaceTiming.BurnoutTicks : -1;
        long moveToStart = DragRace.HasBurnout ? burnout + RaceTiming.MoveToStartTicks : launch;
        long start = moveToStart + RaceTiming.StartTicks;
        long autoStart = start + RaceTiming.AutoStartTicks;
        DragRace.StartRace(launch, start, burnout, moveToStart, autoStart);
        RaceIsLaunched = true;
        return new LaunchPacket(launch, start, burnout, moveToStart, autoStart);
    }

    public void Update(float deltaTime, long elapsedMilliseconds)
    {
        OnUpdate?.Invoke();
        DragRace.Update(deltaTime, elapsedMilliseconds);
    }

    public void FixedUpdate(long tick)
    {
        if (RaceIsLaunched && !DragRace.IsRaceEnded) Race(tick);
        LastFixedTick = tick;
        OnFixedUpdate?.Invoke(tick);
    }

    private void Race(long tick)
    {
        if (!StartingCarsWereSync)
        {
            DragRace.ProcessAI(tick);
            Start.FixedUpdate(tick);
            return;
        }

        DragRace.FixedUpdate(tick);
        Controls.Process(DragRace, tick);
        // A control that comes late is run from here.
        DragRace.CollectCarStates(tick);
        if (DragRace.GetRaceFixedTime(tick) >= DragRaceLogic.MaxTimeRace || OnlyTheAbsentAreLeft()) DragRace.GiveUp(tick);
    }

    private bool IsDriven(int carIndex) => Seats.IsTaken(carIndex) || DragRace.CarsAI.Contains(DragRace.Cars[carIndex]);

    /// <summary>Nobody drives the cars that have not arrived, and to a race that runs nobody comes.</summary>
    private bool OnlyTheAbsentAreLeft()
    {
        for (int i = 0; i < DragRace.Cars.Count; i++)
            if (!DragRace.CarIsFinished(i) && IsDriven(i)) return false;
        return true;
    }
}
