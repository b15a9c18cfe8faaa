/*
 * Tests the rigid body under a car: how impulses change its linear and angular velocity, and how
 * it is held to a lane and a pitch limit, slowed after the finish and restored after effects.
 * Build gives each body a mass of 1000 and an inertia of 2000, so expected numbers can be worked
 * out by hand. Impulses are collected by AddExtForce and reach the velocities in
 * SolveEuler_VelocityExt, so a test has to call both in that order.
 */
using System.Numerics;
using FixMath;
using Vyro.Common;
using Vyro.Internal;

namespace Physics.Tests;

public class RigidBodyTests
{
    // The plane of the lane is perpendicular to the world's z axis.
    private static readonly Fix64Plane s_lane = new(Fix64Vector3.UnitZ, Fix64.Zero);
    private static readonly Fix64 s_dt = PhysicsConstants.FixedDeltaTime;

    [Fact]
    public void An_impulse_off_the_centre_of_mass_also_turns_the_body()
    {
        RigidBody body = Build(Matrix4x4.CreateTranslation(10, 0.5f, 0), centre: new(0, 0.3f, 0.2f));
        Assert.Equal(new Vector3(10, 0.8f, 0.2f), Round(body.worldCenterMass));

        // The impulse acts 1 m along x from the centre of mass: 2000 / 1000 gives 2 m/s upwards,
        // and a turning impulse of 1 × 2000 over an inertia of 2000 gives 1 rad/s about z.
        body.AddExtForce(body.worldCenterMass + Fix64Vector3.UnitX, Vector(0, 2000, 0));
        body.SolveEuler_VelocityExt();
        Assert.Equal(new Vector3(0, 2, 0), Round(body.fVelocity));
        Assert.Equal(new Vector3(0, 0, 1), Round(body.angularVelocity));

        // The applied impulse is used up, but included in the totals.
        body.SolveEuler_VelocityExt();
        Assert.Equal(new Vector3(0, 2, 0), Round(body.fVelocity));
        body.GetTotals(out Fix64Vector3 force, out _);
        Assert.Equal(Vector(0, 2000, 0), force);
    }

    // Pitch in degrees: positive lifts the nose.
    [Theory]
    [InlineData(3, 3)]
    [InlineData(8, 5)]
    [InlineData(-3, -3)]
    [InlineData(-8, -5)]
    public void The_pitch_is_limited(float pitch, float expected)
    {
        // The pitch is multiplied on the right, so it turns the body about the world's z axis
        // after OnStrip has pointed its nose along x.
        RigidBody body = Build(OnStrip() * Matrix4x4.CreateRotationZ(float.DegreesToRadians(pitch)));
        body.AlignToHorizon(5);
        body.AlignMatrix(s_lane, s_dt);
        Vector3 forward = MathExt.GetForward(body.matrix);
        Assert.Equal(expected, float.RadiansToDegrees(MathF.Atan2(forward.Y, forward.X)), 0.01f);
    }

    [Fact]
    public void A_body_is_pulled_back_into_its_lane()
    {
        Matrix4x4 astray = OnStrip() * Matrix4x4.CreateRotationY(0.1f) * Matrix4x4.CreateTranslation(7, 1, 2);
        RigidBody body = Build(astray, Vector(30, 1, 4));
        // Together the two calls must remove the 4 m/s across the lane, the offset of 2 m and the
        // yaw of 0.1 rad, yet keep the height and the speeds along x and y.
        body.AlignVelocities(s_lane);
        body.AlignMatrix(s_lane, s_dt);
        Assert.Equal(new Vector3(30, 1, 0), Round(body.fVelocity));
        Assert.Equal(new Vector3(7, 1, 0), Round(body.fMatrix.Translation));
        Assert.Equal(new Vector3(1, 0, 0), Round(Fix64Matrix4x4.GetForward(body.fMatrix)));
    }

    [Theory]
    [InlineData(30, 226, 90)]
    [InlineData(2, 1, 0.4f)]
    public void After_the_finish_a_body_slows_to_a_stop(int speed, int steps, float distance)
    {
        RigidBody body = Build(OnStrip(), Vector(speed, 0, 0));
        body.SetFinish();
        int step = 0;
        do
        {
            // No solver runs here, so AlignMatrix alone both slows and moves the body. At 2 m/s
            // the speed is already below 3, and the loop ends after its one guaranteed pass.
            body.AlignMatrix(s_lane, s_dt);
            step++;
        }
        while (body.velocity.X >= 3);
        Assert.Equal(steps, step);
        Assert.Equal(distance, body.matrix.M41, 0.5f);

        float stopped = body.matrix.M41;
        body.AlignMatrix(s_lane, s_dt);
        Assert.Equal(stopped, body.matrix.M41);
    }

    [Fact]
    public void Contacts_request_the_impulse_that_stops_them()
    {
        RigidBody body = Build(Matrix4x4.Identity, Vector(0, -2, 0));
        // The point lies straight below the centre, so the impulse causes no turning and equals
        // 1000 × 2.
        Assert.Equal(new Vector3(0, 2000, 0), Round(body.GetBrakingImpulse(Vector(0, -1, 0), Fix64Vector3.UnitY)));
        Assert.Equal(Fix64Vector3.Zero, body.GetDeltaImpulse(Vector(0, -1, 0), Fix64Vector3.UnitY, Fix64Vector3.Zero));

        // Off the centre, the body also turns, so a smaller impulse is enough.
        Fix64Vector3 impulse = body.GetBrakingImpulse(Vector(1, 0, 0), Fix64Vector3.UnitY);
        // At an arm of 1 m the divisor is 1/1000 + 1/2000, so the impulse is about 1333. It adds
        // 1.333 m/s at the centre and 0.667 m/s by rotation, which together cancel the 2 m/s.
        body.AddExtForce(Vector(1, 0, 0), impulse);
        body.SolveEuler_VelocityExt();
        Assert.Equal(0, (double)body.GetVelocity(Vector(1, 0, 0)).Y, 1e-5);
        Assert.True((double)impulse.Y < 1999);

        RigidBody other = Build(Matrix4x4.Identity);
        // The two inverse masses add up to 0.002, so a velocity difference of 2 takes an impulse
        // of 1000.
        RigidBody.SolveImpulseDynamic(
            body, other, Fix64Vector3.Zero, Fix64Vector3.Zero, Vector(2, 0, 0), out Fix64Vector3 shared);
        // The determinant of three inverse masses has few significant digits.
        Assert.Equal(1000, (double)shared.X, 15.0);
    }

    [Fact]
    public void Effects_can_shake_a_body_and_restore_it()
    {
        RigidBody body = Build(OnStrip(), centre: new(0, 0.3f, 0));
        Fix64Matrix4x4 pose = body.fMatrix;
        body.CacheAndGetMatrix();
        body.CacheAndGetLocalCenterMass();
        body.SetMatrix(Matrix4x4.CreateTranslation(1, 2, 3));
        body.LocalCenterMass = Vector3.One;

        body.RestoreMatrix();
        body.RestoreLocalCenterMass();
        body.RestoreMatrix();
        Assert.Equal(pose, body.fMatrix);
        Assert.Equal(0.3f, body.LocalCenterMass.Y, 1e-6f);
    }

    /// <summary>Builds a body with a mass of 1000 kg and a moment of inertia of 2000 kg m² about each axis.</summary>
    private static RigidBody Build(Matrix4x4 pose, Fix64Vector3 velocity = default, Vector3 centre = default)
    {
        var body = new RigidBody();
        body.SetParams(new RigidBodyDesc
        {
            mass = new Fix64(1000),
            inertia = new Inertia(Vector(2000, 2000, 2000)),
            localToWorldMatrix = (Fix64Matrix4x4)pose,
            localCenterMass = (Fix64Vector3)centre,
            velocity = velocity,
        });
        body.StoreVelocity();
        return body;
    }

    /// <summary>
    /// The rows are the images of the local axes: local z, the forward direction, maps to world x,
    /// and local x to world -z.
    /// </summary>
    private static Matrix4x4 OnStrip() => new(0, 0, -1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1);

    private static Fix64Vector3 Vector(int x, int y, int z) => new(new Fix64(x), new Fix64(y), new Fix64(z));

    /// <summary>
    /// Rounds to three decimals so that fixed-point noise doesn't break the exact comparisons.
    /// </summary>
    private static Vector3 Round(Fix64Vector3 v) => Vector3.Round((Vector3)v * 1000) / 1000;
}
