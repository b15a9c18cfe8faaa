using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>What the race knows of a car besides its physics.</summary>
/// <param name="Name">The model's asset name.</param>
/// <param name="Id">The car in its owner's state; null for a car that belongs to nobody.</param>
/// <param name="UpgradesRandState">The seed from which a bot's upgrades were drawn; 0 for none.</param>
public readonly record struct CarParams(string Name, string? Id, ulong UpgradesRandState);

/// <summary>How a race ended.</summary>
public sealed class DragRaceLogicResultDto
{
    /// <summary>Seconds by car index; −1 for a car that has not finished.</summary>
    public Dictionary<int, float> CarIdsToTime { get; } = [];

    /// <summary>The tick at which the last car finished; 0 when the race was broken off.</summary>
    public long Tick { get; internal set; }
}

/// <summary>
/// The drag race: two cars on ticks of 20 ms, from the burnout to the finish. The same inputs give the same race to the last bit,
/// offline, on a server, in a client's prediction and in a replay. One thread at a time.
/// </summary>
public sealed partial class DragRaceLogic : IUpdateMainLoop
{
    /// <summary>The length of a tick. As a product of singles it is one bit above 0.02f; all times of a race depend on it.</summary>
    public const float FixedDeltaTimeSec = 20 * 0.001f;

    /// <summary>The width of the window of revs that earns one grade.</summary>
    public const int OptimalLaunchWidthInRpm = 750;

    /// <summary>Seconds after the start at which a race is given up.</summary>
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

    /// <summary>The start tick has come.</summary>
    public event Action<long>? OnStart;

    /// <summary>A tick has been simulated.</summary>
    public event Action<long>? OnFixedUpdate;

    /// <summary>Tick, car index, seconds.</summary>
    public event Action<long, int, float>? OnCarFinished;

    public event Action<DragRaceLogicResultDto>? OnRaceEnd;

    /// <summary>For whoever drives the main loop; the race itself does not read it.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Metres.</summary>
    public float Distance { get; private set; }

    public bool IsWetAsphalt { get; private set; }

    public bool HasBurnout { get; private set; }

    public bool IsRaceEnded { get; private set; }

    public DriverAi? DriverAi { get; set; }

    /// <summary>Whether anybody drives the car of an index. One that rolls home by itself never arrives. Null where all are driven.</summary>
    public Func<int, bool>? IsDriven { get; set; }

    /// <summary>In the order of the cars.</summary>
    public IReadOnlyList<CarParams> CarParams => _carParams;

    /// <summary>A car's place is its index.</summary>
    public IReadOnlyList<CommonCar> Cars => _cars;

    /// <summary>Those that a bot drives.</summary>
    public IReadOnlyList<CommonCar> CarsAI => _carsAI;

    public int CountRealPlayers => _cars.Count - _carsAI.Count;

    /// <summary>The car's index, or −1 for a car that is in the race already.</summary>
    public int AddCar(string modelName, CommonCar car, string? carId, bool enableAI, ulong upgradesRandState)
    {
        if (GetCarIndex(car) >= 0) return -1;
        if (_cars.Count == CarServerState.MaxCars)
            throw new InvalidOperationException($"The strip has {CarServerState.MaxCars} lanes: there is none for {modelName}");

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

    /// <summary>Null for an index without a car.</summary>
    public CommonCar? GetCar(int index) => index >= 0 && index < _cars.Count ? _cars[index] : null;

    /// <summary>−1 for a car that is not in the race.</summary>
    public int GetCarIndex(CommonCar? car) => car is null ? -1 : _cars.IndexOf(car);

    /// <summary>Always false.</summary>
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

    /// <summary>A car and how it is getting on.</summary>
    private sealed class RaceCar(CommonCar car)
    {
        public CommonCar Car { get; } = car;
        public CarRaceStats Stats { get; } = new(car);
        public CarHistory History { get; } = new();

        /// <summary>When the car was launched; −1 until then.</summary>
        public long LaunchedTick { get; set; } = NotSet;

        /// <summary>Seconds; 0 until the car has finished.</summary>
        public float FinishedTime { get; set; }

        /// <summary>Nobody drove it any more when the race was given up.</summary>
        public bool IsAbandoned { get; set; }

        /// <summary>When a false start was entered; null for all other cars, and once the car has given up its revs.</summary>
        public long? FalseStartTick { get; set; }
    }
}
