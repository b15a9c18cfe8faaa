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
/// The one whom a player races on his device. He follows from the id that the back end gives to the race, so that it can drive him
/// again and needs to believe nobody.
/// </summary>
public static class RaceRival
{
    /// <summary>Never 0; a race without an id has the same driver each time.</summary>
    public static ulong GetSeed(string? raceId) =>
        Guid.TryParse(raceId, out var id) ? BinaryPrimitives.ReadUInt64LittleEndian(id.ToByteArray()) | 1 : 1;

    /// <summary>Somebody of the player's own class, about as good as he is.</summary>
    public static (CarBalance Car, RaceCarUpgradeParams Upgrades) DrawBot(GameBalance balance, CarState own, SubdivisionBalance subdivision, ulong seed)
    {
        var cars = balance.GetCarsByClass(own.Balance.CarClass);
        var car = cars[(int)(seed / 2 % (ulong)cars.Length)];
        return (car, new CarUpgradesRandomizer(car, seed).Randomize(own.UpgradesState, balance.GetBotDifficulty(RaceMode.Divisions, subdivision)));
    }

    /// <summary>Half a mile of wet road, against any car of the city as it was built.</summary>
    public static (CarBalance Car, Distance Distance, bool IsWet) DrawPractice(GameBalance balance, ulong seed)
    {
        var cars = Array.FindAll(balance.Cars, static car => !car.Hide);
        return (cars[(int)(seed / 2 % (ulong)cars.Length)], Distance.Distance12, true);
    }

    /// <returns>Seconds; 0 for a car that does not arrive.</returns>
    public static float Drive(CommonCar car, TrackSettings track, RaceCarUpgradeParams upgrades, ulong seed)
    {
        var logic = DragRaceLogic.CreateRaceForCar(car, enableAI: true, track.Distance, track.IsBurnout, track.IsWetAsphalt);
        logic.DriverAi = new VariedDriverAi(seed);
        logic.ApplyBurnout(car, (Fix64)upgrades.Burnout);
        return logic.RunCar(car);
    }
}
