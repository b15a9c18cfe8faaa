/*
 * Checks, through xUnit, how a simulated car's wheels carry load, brake, spin, mark the ground and
 * are placed for drawing. The whole-car tests take a car from TestCar.Build, set inputs on
 * CommonCar or PhysCar, advance it with Launch, Drive and Coast, and then read single wheels by
 * index or by named entries. The soft-ground test instead works a lone Wheel by hand and feeds it
 * a made-up ray hit through the nested Surface material.
 */
using System.Numerics;
using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro;
using Vyro.Internal;

namespace Physics.Tests;

public class WheelTests
{
    [Fact]
    public void A_settled_car_rests_on_its_springs_and_stands_still()
    {
        // No tick is run here, so Build has to hand back a car that has already settled. The
        // forces below agree with its weight: 2 × (3233 + 2162) = 10790 N, about 1100 kg × 9.81.
        CommonCar car = TestCar.Build(desc => desc.Reset());
        Assert.Equal(-0.038f, car.Position.Y, 0.0005f);
        Assert.Equal(0.078, car.Entry("FrontLeft:curSpringLen"), 0.001);
        Assert.Equal(0.102, car.Entry("RearRight:curSpringLen"), 0.001);
        Assert.Equal(3233, car.GetWheel(0).vertForce.Y, 5f);
        Assert.Equal(2162, car.GetWheel(3).vertForce.Y, 5f);
        Assert.InRange(car.PhysCar.GetRigidBody().velocity.Length(), 0, 0.001f);
    }

    [Theory]
    [InlineData(true, 0.7, 1.1)]
    [InlineData(false, -0.1, 0.1)]
    public void Antilock_brakes_keep_the_wheels_turning(bool abs, double least, double most)
    {
        CommonCar car = TestCar.Build(desc => (desc.brakes.useABS, desc.brakes.maxTorque) = (abs, 6000));
        car.Launch();
        car.Drive(0, 300);
        car.PhysCar.brake = 1;
        car.Clutch = 1;
        car.AutoClutch = false;
        car.Coast(25);

        IWheel wheel = car.GetWheel(0);
        // Bounding w0 first keeps the divisor below at 30 or more. With ABS the quotient must then
        // lie in 0.7 to 1.1; without it the same 6000 of brake torque must bring it to about zero.
        Assert.InRange(wheel.w0, 30, 200);
        Assert.InRange(wheel.w / wheel.w0, least, most);
    }

    [Fact]
    public void A_burnout_spins_the_driven_wheels_on_the_spot_and_restores_their_grip()
    {
        CommonCar car = TestCar.Build();
        car.PhysCar.burnout = true;
        car.Launch();
        car.Drive(0, 90);
        Assert.InRange(car.GetWheel(2).w, 40, 400);
        Assert.InRange(car.Position.X, -0.5f, 0.5f);
        Assert.True(car.GetWheel(2).GetSmoke());
        Assert.False(car.GetWheel(0).GetSmoke());

        car.PhysCar.burnout = false;
        // No tick runs between clearing the flag and this check, so the multiplier must be back at
        // 1 without waiting for a simulation step.
        Assert.Equal(1, car.GetWheel(2).frictionMultiplier);
    }

    /// <summary>
    /// On asphalt 0.6 lies within radius plus travel, 0.5 + 0.2 = 0.7, and 0.75 lies beyond it. The
    /// other rows keep 0.6 and vary spring length or surface: a length of 0.05 is enough on earth
    /// but not on sand, where 0.15 is.
    /// </summary>
    [Theory]
    [InlineData(SurfaceType.Asphalt, 0, 0.6, true)]
    [InlineData(SurfaceType.Asphalt, 0, 0.75, false)]
    [InlineData(SurfaceType.Sand, 0.15, 0.6, true)]
    [InlineData(SurfaceType.Sand, 0.05, 0.6, false)]
    [InlineData(SurfaceType.Earth, 0.05, 0.6, true)]
    public void Soft_ground_only_supports_a_tyre_that_sinks_in(
        SurfaceType surface, double spring, double below, bool touches)
    {
        // Unloaded radius 0.5 m, travel 0.2 m.
        var wheel = new Wheel(new Car());
        wheel.Activate(Vector3.UnitY);
        wheel.CurSpringLen = (Fix64)spring;

        Assert.True(wheel.GetRayTracePoints(out Fix64Vector3 top, out Fix64Vector3 bottom));
        Assert.Equal(1.69915, (double)(top.Y - bottom.Y), 1e-6);
        // The hit is placed relative to the top of the wheel's own ray, so the points must be
        // fetched first. RoadPreUpdate then turns the stored hit into the patch that HasPatch
        // reports.
        wheel.SetRayTraceResult(true, new RayTraceInfo
        {
            target = top - Fix64Vector3.UnitY * (Fix64)below,
            normal = Fix64Vector3.UnitY,
            material = new Surface(surface),
        });
        wheel.RoadPreUpdate();
        Assert.Equal(touches, wheel.HasPatch());
    }

    [Fact]
    public void A_tyre_in_the_air_leaves_no_tracks()
    {
        CommonCar car = TestCar.Build();
        car.Launch();
        car.Drive(0, 20);
        Assert.True(car.GetWheel(2).GetPatch(out Vector3 left, out Vector3 right, out _, out Vector3 normal));
        Assert.Equal(car.GetWheel(2).width, Vector3.Distance(left, right), 0.02);
        Assert.Equal(Vector3.UnitY, normal);
        Assert.InRange(car.GetWheel(2).GetSkidVolume(), 0.3f, 2);

        // Lifting the car by 5 m takes its wheels out of reach of the road. The out variables
        // still hold the patch from the ground, so the zeros expected below prove that a failed
        // GetPatch clears them.
        car.SetMatrix(car.GetMatrix() * Matrix4x4.CreateTranslation(0, 5, 0));
        car.Drive(20, 30);
        Assert.False(car.GetWheel(2).GetPatch(out left, out right, out _, out normal));
        Assert.Equal((Vector3.Zero, Vector3.Zero, Vector3.Zero), (left, right, normal));
        Assert.Equal(0, car.GetWheel(2).GetSkidVolume());
    }

    [Fact]
    public void Wheels_are_drawn_below_their_mounts_with_negative_camber()
    {
        CommonCar car = TestCar.Build(desc => desc.frontSuspension.camber = -5);
        // With the identity matrix the drawn positions are in the car's own axes, so they compare
        // directly with the mount height of 0.45 less the spring length.
        car.PhysCar.UpdateWheels(Matrix4x4.Identity);
        car.GetWheel(0).GetRotationAndPosition(out Quaternion left, out Vector3 leftPlace);
        car.GetWheel(1).GetRotationAndPosition(out Quaternion right, out Vector3 rightPlace);

        Assert.Equal(0.45f - (float)car.Entry("FrontLeft:curSpringLen"), leftPlace.Y, 1e-4f);
        Assert.Equal(leftPlace.Y, rightPlace.Y, 1e-4f);
        Assert.Equal(1.3f, leftPlace.Z, 1e-4f);
        // Negative camber: the tops lean inwards.
        Vector3 leftTop = Vector3.Transform(Vector3.UnitY, Quaternion.Normalize(left));
        Vector3 rightTop = Vector3.Transform(Vector3.UnitY, Quaternion.Normalize(right));
        Assert.InRange(leftTop.X, 0.03f, 0.15f);
        Assert.Equal(-leftTop.X, rightTop.X, 1e-4f);
    }

    [Fact]
    public void Simplified_wheels_also_carry_launch_and_stop_a_car()
    {
        CommonCar car = TestCar.Build(desc => desc.simpleWheels = true);
        Assert.Equal(1100 * 9.81f, Enumerable.Range(0, 4).Sum(i => car.GetWheel(i).vertForce.Y), 5f);

        car.Launch();
        car.Drive(0, 250);
        Assert.InRange(car.PhysCar.GetRigidBody().velocity.X, 10, 45);

        car.PhysCar.brake = 1;
        car.Clutch = 1;
        car.AutoClutch = false;
        car.Coast(400);
        Assert.InRange(car.PhysCar.GetRigidBody().velocity.Length(), 0, 0.05f);
    }

    private sealed class Surface : BaseRoadMaterial
    {
        public Surface(SurfaceType type)
        {
            // The override has no setter, so the type can only be assigned here. Friction is the
            // same for all surfaces, which leaves the type as the only difference between
            // materials.
            SurfaceType = type;
            friction = 1;
        }

        public override SurfaceType SurfaceType { get; }
    }
}
