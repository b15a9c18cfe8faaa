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

    /// <summary>Tells two races apart by a single bit of a single car at a single tick.</summary>
    public ulong Hash { get; private set; } = 0xCBF29CE484222325;

    /// <summary>One tick. False when the race has come to its end.</summary>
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

    /// <summary>Drives on for a while and takes it all back from a snapshot. The race must end as if nothing had happened.</summary>
    public HeadlessRace Detour(int ticks)
    {
        var saved = Logic.Cars.Select(CarState.Create).ToList();
        for (int i = 1; i <= ticks; i++) Logic.CarsSimulation(Tick + i);
        foreach (var (car, state) in Logic.Cars.Zip(saved)) state.Apply(car);
        // Where a driver has just put the pedal is his input, not the car's state.
        Logic.ProcessAI(Tick);
        return this;
    }
}
