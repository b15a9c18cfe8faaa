using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro;
using Vyro.Internal;

namespace Physics.Tests;

public class CarTests
{
    [Fact]
    public void A_car_at_rest_carries_its_weight()
    {
        CommonCar car = TestCar.Build(desc => desc.CopyFrom(new CarDesc()));
        Assert.Equal(-0.038f, car.Position.Y, 0.0005f);
        Assert.Equal(0, car.PhysCar.GetRigidBody().velocity.Length(), 0.001f);
        Assert.Equal(811, car.Rpm, 1f);
        Assert.Equal(0.078, car.Entry("FrontLeft:curSpringLen"), 0.0005);
        Assert.Equal(0.102, car.Entry("RearRight:curSpringLen"), 0.0005);
        Assert.Equal(3233, car.GetWheel(0).vertForce.Y, 1f);
        Assert.Equal(2162, car.GetWheel(3).vertForce.Y, 1f);
    }

    // Seconds from 0 to 100 km/h, measured on this car.
    [Theory]
    [InlineData(GearType.GEAR_RWD, TyreType.Sport, 6.0)]
    [InlineData(GearType.GEAR_RWD, TyreType.Drag, 4.7)]
    [InlineData(GearType.GEAR_FWD, TyreType.Sport, 6.8)]
    [InlineData(GearType.GEAR_AWD, TyreType.Sport, 4.5)]
    [InlineData(GearType.GEAR_4WD, TyreType.Sport, 4.4)]
    public void Driven_wheels_and_tyres_decide_the_launch(GearType drive, TyreType tyres, double seconds)
    {
        CommonCar car = TestCar.Build(desc =>
        {
            desc.weight.mass = 1500;
            desc.weight.frontPercent = 52;
            desc.weight.upPercent = 35;
            desc.weight.bounds = new() { center = new(0, 0.6f, 0), extents = new(0.9f, 0.7f, 2.2f) };
            desc.gearBox.gears = [3.4f, 2.2f, 1.6f, 1.25f, 1, 0.85f];
            desc.transmission.gearType = drive;
            foreach (CarDesc.Tyre tyre in new[] { desc.frontTyre, desc.rearTyre })
                (tyre.tyreType, tyre.width, tyre.profile, tyre.discDiam) = (tyres, 255, 40, 18);
        });
        car.Rpm = 4770;
        car.StandingStartRpmDown = 4770;
        car.StandingStartRpmUp = 5170;
        car.PhysCar.GetRigidBody().AlignToHorizon(5);

        int steps = 0;
        while (car.PhysCar.GetRigidBody().velocity.X < 100 / 3.6f && steps++ < 500)
        {
            if (car.Rpm >= 7200 && car.PhysCar.clutch == 0 && !car.IsShifting)
                car.GearUp();
            if (!car.IsShifting && !car.PhysCar.useTC)
                car.PhysCar.Engine.Accelerator.InputRawValue(Fix64.ONE);
            Simulator.Instance.Update(car);
        }
        Assert.Equal(seconds, steps * 0.02, 0.25);
    }

    [Fact]
    public void A_step_allocates_nothing()
    {
        CommonCar car = TestCar.Build();
        car.Launch();
        car.Drive(0, 200);
        long before = GC.GetAllocatedBytesForCurrentThread();
        car.Drive(200, 400);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_shift_opens_the_clutch_changes_gear_and_closes_the_clutch()
    {
        CommonCar car = TestCar.Build();
        car.Launch();
        car.Drive(0, 98);
        // Set too low to matter, or the clutch would slip as at a standing start.
        car.StandingStartRpmDown = 500;
        car.StandingStartRpmUp = 600;
        car.GearUp();
        Assert.Equal(2, car.PhysCar.gear);

        var clutch = new List<double>();
        var engaged = new List<int>();
        while (car.IsShifting)
        {
            Simulator.Instance.Update(car);
            clutch.Add(Math.Round(car.PhysCar.clutch, 2));
            engaged.Add((int)car.State()[16]);
        }
        Assert.Equal([0, 0.27, 0.53, 0.8, 1, 1, 1, 1, 1, 0.93, 0.67, 0.4, 0.13], clutch);
        Assert.Equal(9, engaged.IndexOf(3));
    }

    // The requested gear while in first, and the gear that is engaged.
    [Theory]
    [InlineData(0, 0)]
    [InlineData(-1, -1)]
    [InlineData(5, 5)]
    [InlineData(6, 1)]
    [InlineData(-2, 1)]
    public void A_gear_that_does_not_exist_is_ignored(int asked, int coming)
    {
        CommonCar car = TestCar.Build();
        car.PhysCar.gear = asked;
        Assert.Equal((coming, coming != 1), (car.PhysCar.gear, car.IsShifting));
    }

    [Fact]
    public void An_automatic_gearbox_shifts_up_and_then_waits()
    {
        CommonCar car = TestCar.Build(desc => desc.transmission.gearShiftType = GearShiftType.Auto);
        car.Launch();
        var shifts = new List<int>();
        int gear = 1;
        for (int step = 0; step < 500; step++)
        {
            if (!car.IsShifting)
                car.PhysCar.Engine.Accelerator.InputRawValue(Fix64.ONE);
            Simulator.Instance.Update(car);
            if (car.PhysCar.gear != gear)
                shifts.Add(step);
            gear = car.PhysCar.gear;
        }
        Assert.True(gear >= 3);
        Assert.All(shifts.Zip(shifts.Skip(1)), pair => Assert.True(pair.Second - pair.First > 50));
    }

    [Fact]
    public void The_starter_restarts_an_engine_and_switches_off()
    {
        CommonCar car = TestCar.Build();
        car.AutoClutch = false;
        car.Clutch = 1;
        car.PhysCar.ignition = false;
        Assert.False(car.IsEngineWorks);
        Step(200);
        Assert.False(car.IsEngineWorks);
        Assert.True(car.Rpm < 100);

        car.PhysCar.starter = 1;
        Step(100);
        Assert.False(car.IsEngineWorks);
        car.PhysCar.ignition = true;
        Step(100);
        Assert.True(car.IsEngineWorks);
        Assert.Equal(0, car.PhysCar.starter);

        void Step(int count)
        {
            for (int i = 0; i < count; i++)
                Simulator.Instance.Update(car);
        }
    }

    [Fact]
    public void Braking_force_grows_with_the_square_of_the_pedal()
    {
        CommonCar car = TestCar.Build();
        car.PhysCar.brake = 0.5f;
        Assert.Equal(300, car.Entry("FrontLeft:brakeTorque"), 0.01);
        Assert.Equal(200, car.Entry("RearRight:brakeTorque"), 0.01);

        car.PhysCar.handBrake = 1;
        Assert.Equal(1, car.PhysCar.clutch);
    }

    [Fact]
    public void A_burnout_spins_the_driven_wheels_on_the_spot()
    {
        CommonCar car = TestCar.Build();
        car.PhysCar.burnout = true;
        for (int step = 0; step < 150; step++)
        {
            car.PhysCar.Engine.Accelerator.InputRawValue(Fix64.ONE);
            Simulator.Instance.Update(car);
        }
        Assert.True(car.GetWheel(2).w > 20);
        Assert.Equal(0, car.GetWheel(0).w, 0.1f);
        Assert.InRange(car.Position.X, -0.5f, 0.5f);

        car.PhysCar.burnout = false;
        Assert.Equal(1, car.GetWheel(2).frictionMultiplier);
    }

    [Fact]
    public void The_dyno_shows_torque_and_horsepower()
    {
        var car = new Car();
        car.GetDynoGraphAtRPM(4000, out float torque, out float hp, out float whp);
        Assert.Equal(370, torque, 0.01f);
        Assert.Equal(210.7f, hp, 0.05f);
        Assert.Equal(189.6f, whp, 0.05f);
    }

    // Percentages from the rear and from the bottom, and whether they refer to the wheels or to the bounding box.
    [Theory]
    [InlineData(60, 25, true, 0.26, 0.425)]
    [InlineData(60, 25, false, 0.3, 0.425)]
    [InlineData(0, 100, true, -1.3, 0.95)]
    public void The_centre_of_mass_is_relative_to_the_wheels_or_the_bounding_box(
        float front, float up, bool wheels, double expectedZ, double expectedY)
    {
        var desc = new CarDesc
        {
            weight =
            {
                frontPercent = front, upPercent = up, calcRightCenterMassFromWheels = wheels,
                bounds = { center = new(0, 0.6f, 0.1f), extents = new(1, 0.7f, 2) },
            },
        };
        Fix64Vector3 centre = TestCar.Build().PhysCar.CalcCenterMassLocalSpace(desc);
        Assert.Equal(expectedY, (double)centre.Y, 1e-6);
        Assert.Equal(expectedZ, (double)centre.Z, 1e-6);
    }

    [Fact]
    public void The_surface_belongs_to_the_car_until_its_state_is_restored()
    {
        CommonCar car = TestCar.Build();
        car.SetSurfaceMaterial(friction: 0.5f, roll: 0);
        Assert.Equal(0.5f, Surface()?.friction);
        car.SetBurnoutMaterial();
        Assert.IsType<BurnoutMaterial>(Surface());
        car.RestoreSurfaceMaterial();
        Assert.Equal(0.5f, Surface()?.friction);
        car.RestoreSurfaceMaterial();
        Assert.Null(Surface());

        BaseRoadMaterial? Surface()
        {
            Simulator.Instance.Update(car);
            return car.GetWheel(0).LastRayTraceResult.material;
        }
    }

    [Fact]
    public void The_front_wheels_position_is_measured_before_the_step()
    {
        CommonCar car = TestCar.Build();
        car.Launch();
        car.Drive(0, 98);
        float before = car.Position.X;
        Simulator.Instance.Update(car);
        Assert.InRange(car.Position.X - before, 0.1f, 0.5f);
        Assert.Equal(before + 1.3f, car.PositionByFrontWheel.X, 0.03f);
    }
}
