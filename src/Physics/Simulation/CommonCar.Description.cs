/*
 * Transfers a car description into the physics car and its four wheels. SetCarDesc and
 * ApplySuspensionTuning first write to the car's own description and then call ApplyCarDesc, which
 * validates it and pushes suspension, brakes, engine, drivetrain, aerodynamics and tyres through
 * the helpers. The description is therefore the lasting source: a value set only on the physics
 * car or a wheel is overwritten by the next full application if it is among those copied here.
 * Mass stays out of this path, so SetRigidbody has to follow when it changes.
 */
using FixMath;
using Vyro;
using Vyro.Internal;

namespace Plugins.Vyro.Common.Models;

public sealed partial class CommonCar
{
    /// <summary>
    /// Turns percentages into shares: a frontPercent of 60 gives a front brake balance of 0.6.
    /// </summary>
    private const float Percent = 0.01f;

    /// <summary>
    /// Copies into the instance the car already owns instead of replacing it, so references
    /// obtained earlier from the CarDesc property keep pointing at the live description.
    /// </summary>
    public void SetCarDesc(CarDesc desc)
    {
        _carDesc.CopyFrom(desc);
        ApplyCarDesc();
    }

    /// <summary>Applies the description, except for the mass, which takes effect in <see cref="SetRigidbody"/>.</summary>
    public void ApplyCarDesc()
    {
        CarDesc d = _carDesc;
        // Must stay ahead of the copying: everything below reads this same, just validated
        // instance.
        d.Validate();
        _car.m_simple = d.simpleWheels;

        // Wheels 0 and 1 form the front axle, 2 and 3 the rear; the tyres below use the same
        // split.
        ApplySuspensionDescToWheel(0, d.frontSuspension);
        ApplySuspensionDescToWheel(1, d.frontSuspension);
        ApplySuspensionDescToWheel(2, d.rearSuspension);
        ApplySuspensionDescToWheel(3, d.rearSuspension);
        _car.ackerman = d.frontSuspension.ackerman * Percent;
        _car.frontStabSpringCoef = d.frontSuspension.stabilizer;
        _car.rearStabSpringCoef = d.rearSuspension.stabilizer;
        _car.frontSuspensionType = d.frontSuspension.suspType;
        _car.rearSuspensionType = d.rearSuspension.suspType;

        _car.brakeFrontBalance = d.brakes.frontPercent * Percent;
        _car.brakeTorque = d.brakes.maxTorque;
        _car.useABS = d.brakes.useABS;

        _car.Engine.Set(d.engine);
        _car.useTC = d.engine.useTC;

        ApplyDrivetrain(d.transmission, d.gearBox);

        _car.aeroCx = d.aero.cx;
        _car.aeroSx = d.aero.sx;
        _car.aeroFrontDownforce = d.aero.frontDownforce;
        _car.aeroRearDownforce = d.aero.rearDownforce;

        ApplyTyreDescToWheel(0, d.frontTyre);
        ApplyTyreDescToWheel(1, d.frontTyre);
        ApplyTyreDescToWheel(2, d.rearTyre);
        ApplyTyreDescToWheel(3, d.rearTyre);
        _car.SetFrontTyreType(d.frontTyre.tyreType, d.frontTyre.width, d.frontTyre.profile);
        _car.SetRearTyreType(d.rearTyre.tyreType, d.rearTyre.width, d.rearTyre.profile);
    }

    /// <summary>Copies the values that players can tune in the garage, and applies them.</summary>
    public void ApplySuspensionTuning(CarDesc? suspensionDesc)
    {
        if (suspensionDesc is null)
            return;
        // Suspensions are reference types, so the assignments below write straight into the car's
        // own description.
        CarDesc.SteerSuspension front = _carDesc.frontSuspension, tunedFront = suspensionDesc.frontSuspension;
        CarDesc.Suspension rear = _carDesc.rearSuspension, tunedRear = suspensionDesc.rearSuspension;
        front.frontLock = tunedFront.frontLock;
        front.camber = tunedFront.camber;
        rear.camber = tunedRear.camber;
        front.springLength = tunedFront.springLength;
        front.stiffness = tunedFront.stiffness;
        rear.springLength = tunedRear.springLength;
        rear.stiffness = tunedRear.stiffness;
        front.stabilizer = tunedFront.stabilizer;
        rear.stabilizer = tunedRear.stabilizer;
        // Applies the whole description again, not just the suspension.
        ApplyCarDesc();
    }

    /// <summary>
    /// Changes the wheel only, not the description, so values that differ from it last until the
    /// next ApplyCarDesc.
    /// </summary>
    public void ApplySuspensionDescToWheel(int wheelIndex, CarDesc.Suspension desc)
    {
        IWheel wheel = GetWheel(wheelIndex);
        wheel.maxSpringLen = desc.springLength;
        wheel.springCoef = desc.stiffness;
        wheel.fastBump = desc.fastBump;
        wheel.slowBump = desc.slowBump;
        wheel.fastRebound = desc.fastRebound;
        wheel.slowRebound = desc.slowRebound;
        wheel.camber = desc.camber;
        wheel.toeIn = desc.toeIn;
        // Only a steered suspension has a caster; with any other, the wheel keeps its current one.
        if (desc is CarDesc.SteerSuspension steered)
            wheel.caster = steered.caster;
    }

    /// <summary>
    /// The width is scaled by 0.001, so 205 is stored as 0.205, and the radius and mass
    /// calculations receive the scaled value.
    /// </summary>
    public void ApplyTyreDescToWheel(int wheelIndex, CarDesc.Tyre tyre)
    {
        Wheel wheel = _car.m_wheels[wheelIndex];
        // The width first: radius and mass follow from it.
        wheel.fWidth = (Fix64)tyre.width * FConst.F0_001;
        double radius = CarDesc.CalcRadius(tyre, wheel.width);
        wheel.radius = radius;
        wheel.mass = CarDesc.CalcWheelMass(tyre, wheel.width);
        wheel.frictionMultiplier = tyre.frictionMultiplier;
        wheel.tyrePressure = tyre.pressure;
    }

    private void ApplyDrivetrain(CarDesc.Transmission transmission, CarDesc.GearBox gearBox)
    {
        // An empty map leaves the car's present clutch curve untouched. Otherwise the sample count
        // is set before the samples are filled in by index.
        CarDesc.ClutchMapCurveSample[] map = transmission.clutchMapCurveSamples;
        if (map.Length != 0)
            _car.SetClutchMapCurveNumSamples(map.Length);
        for (int i = 0; i < map.Length; i++)
            _car.SetClutchMapCurveSample(i, map[i].clutchPedal, map[i].clutchPedalRemap);

        _car.gearType = transmission.gearType;
        _car.gearShifting = transmission.gearShiftType;
        _car.viscoDiffCoef = transmission.diffLockCoef;
        _car.diffLossCoef = transmission.diffLossCoef;
        _car.transmissionLossCoef = transmission.transmissionLossCoef;
        _car.clutchMaxTorque = transmission.clutchMaxTorque;

        _car.gearBoxUpLimitRPM = gearBox.gearUpRPM;
        _car.gearBoxDownLimitRPM = gearBox.gearDownRPM;
        _car.gearShiftingDelay = gearBox.gearShiftingDelay;
        _car.standingStartRPMDown = gearBox.standingStartRPMDown;
        _car.standingStartRPMUp = gearBox.standingStartRPMUp;
        _car.finaldrive = gearBox.finalDrive;
        // Counts forward gears only. Ratio slot 0 holds gearR and the forward gears follow from
        // slot 1, so five gears fill slots 0 to 5.
        _car.numGears = gearBox.gears.Length;
        _car.SetGearRatio(0, gearBox.gearR);
        for (int i = 0; i < gearBox.gears.Length; i++)
            _car.SetGearRatio(i + 1, gearBox.gears[i]);
    }
}
