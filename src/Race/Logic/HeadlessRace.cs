using Plugins.Vyro.Common.Models;

namespace QVX.Race;

/// <summary>A whole race between bots without a main loop, ticked as fast as possible.</summary>
public sealed class HeadlessRace
{
    /// <param name="distance">Metres.</param>
    public HeadlessRace(float distance, bool isBurnout, params ReadOnlySpan<CommonCar> cars)
    {
        Logic.SetupRace(distance, isWetAsphalt: false, isBurnout);
        foreach (var car in cars) Logic.AddCar($"car {Logic.CountCars}", car, carId: null, enableAI: true, upgradesRandState: 0);
        if (isBurnout) Logic.StartRace(prepareTick: 1, startTick: 1001, burnoutTick: 501, moveToStartTick: 751, autoStartTick: 1002);
        else Logic.StartRace(prepareTick: 1, startTick: 251, burnoutTick: -1, moveToStartTick: 1, autoStartTick: 252);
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
}
