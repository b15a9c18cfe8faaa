using System.Buffers.Binary;
using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.Race;

/// <summary>
/// The opponent in a race on the player's device. Car and driver are derived from the race id that the back end has
/// assigned, so the back end can simulate the opponent itself and does not have to trust the client.
/// </summary>
public static class RaceRival
{
    /// <summary>Returns the seed for a race, which is never 0. Without a race id, it is always the same.</summary>
    public static ulong GetSeed(string? raceId) =>
        Guid.TryParse(raceId, out var id) ? BinaryPrimitives.ReadUInt64LittleEndian(id.ToByteArray()) | 1 : 1;

    /// <summary>Draws a car of the same class with about as many upgrades as the player's.</summary>
    public static (CarBalance Car, RaceCarUpgradeParams Upgrades) DrawBot(GameBalance balance, CarState own, SubdivisionBalance subdivision, ulong seed)
    {
        var cars = balance.GetCarsByClass(own.Balance.CarClass);
        var car = cars[(int)(seed / 2 % (ulong)cars.Length)];
        return (car, new CarUpgradesRandomizer(car, seed).Randomize(own.UpgradesState, balance.GetBotDifficulty(RaceMode.Divisions, subdivision)));
    }

    /// <summary>Draws a practice race: half a mile of wet road against any car on sale, without upgrades.</summary>
    public static (CarBalance Car, Distance Distance, bool IsWet) DrawPractice(GameBalance balance, ulong seed)
    {
        var cars = Array.FindAll(balance.Cars, static car => !car.Hide);
        return (cars[(int)(seed / 2 % (ulong)cars.Length)], Distance.Distance12, true);
    }

    /// <returns>The finish time in seconds; 0 for a car that does not finish.</returns>
    public static float SimulateFinishTime(CommonCar car, TrackSettings track, RaceCarUpgradeParams upgrades, ulong seed)
    {
        var logic = DragRaceLogic.CreateRaceForCar(car, enableAI: true, track.Distance, track.IsBurnout, track.IsWetAsphalt);
        logic.DriverAi = new VariedDriverAi(seed);
        logic.ApplyBurnout(car, (Fix64)upgrades.Burnout);
        return logic.RunCar(car);
    }
}
