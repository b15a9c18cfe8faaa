using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>A whole race between bots without a main loop, ticked as fast as possible.</summary>
public sealed class HeadlessRace
{
    /// <param name="distance">Metres.</param>
    public HeadlessRace(float distance, bool isBurnout, params ReadOnlySpan<CommonCar> cars)
    {
        Logic.SetupRace(distance, isWetAsphalt: false, isBurnout);
        foreach (var car in cars) Logic.AddCar($"car {Logic.Cars.Count}", car, carId: null, enableAI: true, upgradesRandState: 0);
        Logic.StartRaceAtOnce();
    }

    public DragRaceLogic Logic { get; } = new();

    public long Tick { get; private set; }

    /// <summary>Hash over the states of all cars at all ticks. It differs if a single bit differs.</summary>
    public ulong Hash { get; private set; } = 0xCBF29CE484222325;

    /// <summary>Simulates one tick. Returns false if the race is over.</summary>
    public bool Step()
    {
        if (Logic.IsRaceEnded || Logic.GetRaceFixedTime(Tick) >= DragRaceLogic.MaxTimeRace) return false;
        Logic.FixedUpdate(++Tick);
        foreach (var car in Logic.Cars)
        {
            foreach (long value in car.GetState()) Hash = (Hash ^ (ulong)value) * 0x100000001B3;
        }
        return true;
    }

    public HeadlessRace Run(long toTick = long.MaxValue)
    {
        while (Tick < toTick && Step()) { }
        return this;
    }

    /// <summary>Simulates some ticks ahead and restores the cars from a snapshot. This must not affect the rest of the race.</summary>
    public HeadlessRace SimulateAndRestore(int ticks)
    {
        var saved = Logic.Cars.Select(CarState.Create).ToList();
        for (int i = 1; i <= ticks; i++) Logic.CarsSimulation(Tick + i);
        foreach (var (car, state) in Logic.Cars.Zip(saved)) state.Apply(car);
        // The pedal position that a driver has just set is an input and not part of the car's state.
        Logic.ProcessAI(Tick);
        return this;
    }
}
