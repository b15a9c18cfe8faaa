using System.Numerics;
using Plugins.Vyro.Common.Models;
using Vyro;

namespace Physics.Tests;

public class CarDescTests
{
    public static TheoryData<string, Action<CarDesc>> Undrivable => new()
    {
        { "weight.mass", d => d.weight.mass = 0 },
        { "weight.bounds.extents.Z", d => d.weight.bounds.extents.Z = 0 },
        { "gearBox.finalDrive", d => d.gearBox.finalDrive = float.NaN },
        { "gearBox.gears[1]", d => d.gearBox.gears = [3, 0, 1] },
        { "gearBox.gears.Length", d => d.gearBox.gears = [] },
        { "engine.maxTorque", d => d.engine.maxTorque = 0 },
        { "engine.idleRPM", d => d.engine.idleRPM = 0 },
        { "engine.torqueCurveSamples[1].rpm", d => d.engine.torqueCurveSamples = [new() { torque = 9 }, new()] },
        {
            "transmission.clutchMapCurveSamples[1].clutchPedal",
            d => d.transmission.clutchMapCurveSamples = [new(), new()]
        },
        { "frontTyre.width", d => d.frontTyre.width = 0 },
        { "frontTyre.discDiam", d => d.frontTyre.discDiam = -16 },
        { "rearTyre.pressure", d => d.rearTyre.pressure = 0 },
        { "rearSuspension.springLength", d => d.rearSuspension.springLength = 0 },
        // Such a wheel would rattle, or throw the car into the air.
        { "rearTyre.mass", d => d.rearTyre.mass = 15 },
        { "frontTyre.mass", d => d.frontSuspension.slowRebound = 9000 },
    };

    [Theory]
    [MemberData(nameof(Undrivable))]
    public void An_undrivable_description_is_refused_and_the_field_is_named(string field, Action<CarDesc> spoil)
    {
        var desc = new CarDesc();
        desc.Validate();
        spoil(desc);
        var refusal = Assert.Throws<InvalidDataException>(() => new CommonCar(desc, [], Matrix4x4.Identity));
        Assert.Contains($" {field} ", refusal.Message);
    }

    [Fact]
    public void A_copy_shares_nothing_with_its_source()
    {
        var source = new CarDesc
        {
            engine = { torqueCurveSamples = [new() { rpm = 1000, torque = 100 }] },
            transmission = { clutchMapCurveSamples = [new() { clutchPedal = 0.5f }] },
        };
        var copy = new CarDesc();
        copy.CopyFrom(source);

        source.weight.mass = 1;
        source.weight.bounds.extents.X = 1;
        source.gearBox.gears[0] = 1;
        source.engine.torqueCurveSamples[0].torque = 1;
        source.transmission.clutchMapCurveSamples[0].clutchPedal = 1;
        Assert.Equal(
            (1100, 0.5f, 3.63f, 100, 0.5f),
            (copy.weight.mass, copy.weight.bounds.extents.X, copy.gearBox.gears[0],
                copy.engine.torqueCurveSamples[0].torque, copy.transmission.clutchMapCurveSamples[0].clutchPedal));
    }

    [Fact]
    public void Tuning_only_takes_over_the_suspension()
    {
        var car = new CommonCar(new CarDesc(), [], Matrix4x4.Identity);
        car.ApplySuspensionTuning(new CarDesc
        {
            frontSuspension = { frontLock = 20, caster = 9, stiffness = 50000 },
            rearSuspension = { camber = -1 },
            weight = { mass = 5 },
        });
        CarDesc.SteerSuspension front = car.CarDesc.frontSuspension;
        Assert.Equal((20, 4, 50000), (front.frontLock, front.caster, front.stiffness));
        Assert.Equal((-1, 1100), (car.CarDesc.rearSuspension.camber, car.CarDesc.weight.mass));
        Assert.Equal((50000, -1), (car.GetWheel(1).springCoef, car.GetWheel(2).camber));
    }

    [Fact]
    public void A_new_tyre_width_changes_the_wheel_at_once()
    {
        var car = new CommonCar(new CarDesc(), [], Matrix4x4.Identity);
        Assert.Equal(25.7, car.GetWheel(0).mass, 0.05);
        car.CarDesc.frontTyre.width = 255;
        car.ApplyCarDesc();
        // The mass in tonnes: the squared radius of 0.3562 m times the width.
        Assert.Equal(32.35, car.GetWheel(0).mass, 0.05);
    }
}
