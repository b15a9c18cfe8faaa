using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>A car's data in the race, apart from its physics.</summary>
/// <param name="Name">The model's asset name.</param>
/// <param name="Id">The car's id in its owner's state; null for a car without an owner.</param>
/// <param name="UpgradesRandState">The seed from which a bot's upgrades were drawn; 0 for none.</param>
public readonly record struct CarParams(string Name, string? Id, ulong UpgradesRandState);

/// <summary>The result of a race.</summary>
public sealed class DragRaceLogicResultDto
{
    /// <summary>Seconds by car index; −1 for a car that has not finished.</summary>
    public Dictionary<int, float> CarIdsToTime { get; } = [];

    /// <summary>The tick at which the last car finished; 0 if the race was aborted.</summary>
    public long Tick { get; internal set; }
}

/// <summary>
/// Simulates a drag race of two cars in ticks of 20 ms, from the burnout to the finish. It is deterministic: the same inputs give
/// the same race to the last bit, offline, on a server, in a client's prediction and in a replay. Not thread-safe.
/// </summary>
public sealed partial class DragRaceLogic : IUpdateMainLoop
{
    /// <summary>The length of a tick. As a product of singles it is one bit above 0.02f; all times of a race depend on it.</summary>
    public const float FixedDeltaTimeSec = 20 * 0.001f;

    /// <summary>The width in rpm of the range that earns one grade.</summary>
    public const int OptimalLaunchWidthInRpm = 750;

    /// <summary>Seconds after the start at which a race is aborted.</summary>
    public const int MaxTimeRace = 120;

    /// <summary>Ticks after the automatic start before a bot begins to shift.</summary>
    public const int FirstDelayGearUpForAI = 50;

    private readonly List<RaceCar> _entries = [];
    private readonly List<CarParams> _carParams = [];
    private readonly List<CommonCar> _cars = [];
    private readonly List<CommonCar> _carsAI = [];
    private readonly TickActions _actions = new();
    private readonly DragRaceLogicResultDto _raceLogicResult = new();
    private bool _simulationEnabled;

    /// <summary>Raised at the start tick.</summary>
    public event Action<long>? OnStart;

    /// <summary>Raised after a tick has been simulated.</summary>
    public event Action<long>? OnFixedUpdate;

    /// <summary>Raised when a car finishes. Arguments: tick, car index, time in seconds.</summary>
    public event Action<long, int, float>? OnCarFinished;

    public event Action<DragRaceLogicResultDto>? OnRaceEnd;

    /// <summary>The speed at which the main loop should run; the race itself does not use it.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Metres.</summary>
    public float Distance { get; private set; }

    public bool IsWetAsphalt { get; private set; }

    public bool HasBurnout { get; private set; }

    public bool IsRaceEnded { get; private set; }

    public DriverAi? DriverAi { get; set; }

    /// <summary>
    /// Returns whether the car with an index has a driver. A car without one can roll
    /// across the line, but does not finish. Null if all cars have drivers.
    /// </summary>
    public Func<int, bool>? IsDriven { get; set; }

    /// <summary>In the order of the cars.</summary>
    public IReadOnlyList<CarParams> CarParams => _carParams;

    /// <summary>The cars, by their index.</summary>
    public IReadOnlyList<CommonCar> Cars => _cars;

    /// <summary>The cars that are driven by bots.</summary>
    public IReadOnlyList<CommonCar> CarsAI => _carsAI;

    public int CountRealPlayers => _cars.Count - _carsAI.Count;

    /// <summary>Adds a car and returns its index, or −1 if it is already in the race.</summary>
    public int AddCar(string modelName, CommonCar car, string? carId, bool enableAI, ulong upgradesRandState)
    {
        if (GetCarIndex(car) >= 0) return -1;
        if (_cars.Count == CarServerState.MaxCars)
            throw new InvalidOperationException($"All {CarServerState.MaxCars} lanes are taken; {modelName} cannot be added");

        int index = _cars.Count;
        _entries.Add(new RaceCar(car));
        _carParams.Add(new CarParams(modelName, carId, upgradesRandState));
        _cars.Add(car);
        if (enableAI) _carsAI.Add(car);
        _raceLogicResult.CarIdsToTime[index] = -1;
        CollectCarState(0, index);
        return index;
    }

    public void SetupRace(float distance, bool isWetAsphalt, bool isBurnout)
    {
        Distance = distance;
        IsWetAsphalt = isWetAsphalt;
        HasBurnout = isBurnout;
    }

    /// <summary>Returns null for an index without a car.</summary>
    public CommonCar? GetCar(int index) => index >= 0 && index < _cars.Count ? _cars[index] : null;

    /// <summary>Returns −1 for a car that is not in the race.</summary>
    public int GetCarIndex(CommonCar? car) => car is null ? -1 : _cars.IndexOf(car);

    /// <summary>Stops the simulation. Always returns false.</summary>
    public bool DisableCarSimulation() => _simulationEnabled = false;

    public void Update(float deltaTime, long elapsedMilliseconds) { }

    public void FixedUpdate(long tick)
    {
        _actions.ProcessOnceActions(tick);
        if (!_simulationEnabled) return;

        CarsSimulation(tick);
        CollectRaceStats(tick);
        CarsFinish(tick);
        ProcessAI(tick);
        OnFixedUpdate?.Invoke(tick);
    }

    private void CollectRaceStats(long tick)
    {
        bool burns = HasBurnout && IsPrepared(tick) && !IsBurnouted(tick);
        bool holdsRevs = IsMovedToStart(tick) && !IsAutoStarted(tick);
        foreach (var car in _entries)
        {
            car.Stats.FixedUpdate(tick);
            if (burns) car.Stats.RecordBurnout();
            if (holdsRevs) car.Stats.RecordAccel();
        }
    }

    private RaceCar? Find(CommonCar? car) => GetCarIndex(car) is >= 0 and var index ? _entries[index] : null;

    private RaceCar Entry(CommonCar car) => Find(car) ?? throw new ArgumentException("The car is not in this race");

    /// <summary>A car and its progress in the race.</summary>
    private sealed class RaceCar(CommonCar car)
    {
        public CommonCar Car { get; } = car;
        public CarRaceStats Stats { get; } = new(car);
        public CarHistory History { get; } = new();

        /// <summary>The tick at which the car was launched; −1 until then.</summary>
        public long LaunchedTick { get; set; } = NotSet;

        /// <summary>Seconds; 0 until the car has finished.</summary>
        public float FinishedTime { get; set; }

        /// <summary>Whether the car had no driver any more when the race was aborted.</summary>
        public bool IsAbandoned { get; set; }

        /// <summary>The tick at which a false start was recorded. Null for all other cars, and once the car has stopped revving.</summary>
        public long? FalseStartTick { get; set; }
    }
}
