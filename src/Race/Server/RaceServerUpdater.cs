using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Simulates the race on the server, without the network.</summary>
public sealed partial class RaceServerUpdater : IUpdateMainLoop
{
    private long _autoLaunchTick = long.MaxValue;

    public RaceServerUpdater()
    {
        Controls = new RaceControlCars(isServer: true);
        Start = new StartSynchronization(DragRace, Controls);
        DragRace.IsDriven = IsDriven;
    }

    /// <summary>Raised before the ticks of a pass, when the players' messages should be handled.</summary>
    public event Action? OnUpdate;

    /// <summary>Raised at the end of every tick, even if no race is running.</summary>
    public event Action<long>? OnFixedUpdate;

    public DragRaceLogic DragRace { get; } = new();

    public RaceControlCars Controls { get; }

    public StartSynchronization Start { get; }

    public RaceSeats Seats { get; } = new();

    public long LastFixedTick { get; private set; }

    public bool RaceIsLaunched { get; private set; }

    public bool StartingCarsWereSync => Start.IsDone;

    /// <summary>Adds a car and returns its index, or −1 if it is already in the race.</summary>
    public int AddCar(string playerId, string carName, CommonCar car, string? carId, bool enableAI, ulong upgradeRandState)
    {
        int carIndex = DragRace.AddCar(carName, car, carId, enableAI, upgradeRandState);
        if (carIndex < 0) return carIndex;
        Seats.AddPlayer(playerId);
        Start.AddCar();
        return carIndex;
    }

    public string GetPlayerId(int carIndex) => Seats.GetPlayerId(carIndex);

    /// <summary>Starts to wait for the players, up to a time limit.</summary>
    public void InitAutoLaunchRace()
    {
        RaceIsLaunched = false;
        _autoLaunchTick = LastFixedTick + RaceTiming.AutoLaunchOnlineRaceTicks;
    }

    /// <summary>Schedules the race once all players are ready or the time limit is reached. Returns null before that.</summary>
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
        // Late controls are simulated again from these states.
        DragRace.CollectCarStates(tick);
        if (DragRace.GetRaceFixedTime(tick) >= DragRaceLogic.MaxTimeRace || AreAllDriversGone()) DragRace.GiveUp(tick);
    }

    private bool IsDriven(int carIndex) => Seats.IsTaken(carIndex) || DragRace.CarsAI.Contains(DragRace.Cars[carIndex]);

    /// <summary>Whether no unfinished car has a driver any more. Players cannot join a running race.</summary>
    private bool AreAllDriversGone()
    {
        for (int i = 0; i < DragRace.Cars.Count; i++)
            if (!DragRace.CarIsFinished(i) && IsDriven(i)) return false;
        return true;
    }
}
