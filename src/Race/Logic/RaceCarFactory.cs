using System.Numerics;
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;

namespace QVX.Race;

/// <summary>Builds race cars. Server and clients simulate the same cars tick by tick, so both must build them in exactly these steps.</summary>
public static class RaceCarFactory
{
    /// <summary>Steps in which a new car settles on its springs.</summary>
    public const int NumInitialFrames = 100;

    /// <summary>The pose of a car on the start line, facing along the strip.</summary>
    public static Matrix4x4 InitialCarMatrix { get; } = new(
        0, 0, -1, 0,
        0, 1, 0, 0,
        1, 0, 0, 0,
        0, 0, 0, 1);

    /// <summary>The plane that keeps a car in its lane.</summary>
    public static Plane AlignCarPlane { get; } = new(Vector3.UnitZ, 0);

    public static CommonCar CreateCar(FullCarDesc fullDesc, bool isWetAsphalt, RaceCarUpgradeParams upgrades)
    {
        var car = new CommonCar(fullDesc.CarDesc, fullDesc.Wheels, InitialCarMatrix);
        PrepareForRace(car, isWetAsphalt, upgrades);
        return car;
    }

    /// <summary>Prepares a car that was created elsewhere, for example by the race scene.</summary>
    public static void PrepareForRace(CommonCar car, bool isWetAsphalt, RaceCarUpgradeParams upgrades)
    {
        SetUpgradesForCar(car, upgrades);
        // The new mass takes effect only here.
        car.SetRigidbody(InitialCarMatrix);
        car.PhysCar.SetAlignPlane(AlignCarPlane, true);
        car.PrewarmPhysics(NumInitialFrames);
        if (isWetAsphalt) SetWetAsphaltForCar(car);
    }

    /// <summary>Adds the upgrades to the car's description. Not idempotent: a second call adds them again.</summary>
    public static void SetUpgradesForCar(CommonCar car, RaceCarUpgradeParams upgrades)
    {
        var desc = car.CarDesc;
        foreach (var sample in desc.engine.torqueCurveSamples) sample.torque += upgrades.EngineUpgrade;
        desc.rearTyre.frictionMultiplier += upgrades.FrictionUpgrade;
        desc.frontTyre.frictionMultiplier += upgrades.FrictionUpgrade;
        desc.gearBox.gearShiftingDelay += upgrades.GearShiftTimeUpgrade;
        desc.weight.mass += upgrades.WeightUpgrade;
        SetTuningForCar(car, upgrades);
        car.ApplyCarDesc();
        car.PhysCar.Engine.Nitro.Set(upgrades.NitroTorque, upgrades.NitroDuration, upgrades.NitroAttempts);
    }

    /// <summary>Changes the description without applying it.</summary>
    public static void SetTuningForCar(CommonCar car, RaceCarUpgradeParams upgrades)
    {
        var (desc, tuning) = (car.CarDesc, upgrades.TuningParams);
        foreach (var sample in desc.engine.torqueCurveSamples) sample.torque += sample.torque * tuning.PowerBalanceTuningValue;
        desc.rearTyre.frictionMultiplier += desc.rearTyre.frictionMultiplier * tuning.TractionBalanceTuningValue;
        desc.frontTyre.frictionMultiplier += desc.frontTyre.frictionMultiplier * tuning.TractionBalanceTuningValue;
        if (tuning.FinalDriveTuningValue != 0) desc.gearBox.finalDrive = tuning.FinalDriveTuningValue;
        // Tuning changes gears; it neither adds nor removes any.
        if (tuning.GearboxTuningValue is { } gears && gears.Length == desc.gearBox.gears.Length) desc.gearBox.gears = gears;
    }

    /// <summary>Does nothing: rain is only visible and audible and does not change the grip.</summary>
    public static void SetWetAsphaltForCar(CommonCar car) { }
}
