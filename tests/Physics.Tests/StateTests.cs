/*
 * Checks that a car's state, saved as 120 numbers, is complete: a run continued from a restored
 * state must end with exactly the same numbers as the run it was taken from. Most tests save with
 * State, drive on, restore and drive the same steps again, and Difference names the entries that
 * deviate. Others fix the order of the entries, interpolate between two states and refuse an array
 * that is too short. The comparison is exact, so it relies on a deterministic simulation.
 */
using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro.Internal;

namespace Physics.Tests;

public class StateTests
{
    private const int NitroStep = 60;
    private const int End = 320;

    // Before the wheels spin, while they do, while the nitro burns, during a gear change, and at speed.
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(90)]
    [InlineData(103)]
    [InlineData(250)]
    public void A_run_restored_at_any_moment_continues_identically(int moment)
    {
        CommonCar car = Build();
        car.Launch();
        Run(car, 0, moment);
        long[] then = car.State();
        Run(car, moment, End);
        long[] end = car.State();

        // This car still holds what the first pass left behind, while the fresh one below has not
        // been driven. Together they expose values missing from the state, whether stale or not
        // yet set.
        car.Restore(then);
        Run(car, moment, End);
        Assert.Equal("", Difference(end, car.State()));

        CommonCar fresh = Build();
        fresh.Restore(then);
        Run(fresh, moment, End);
        Assert.Equal("", Difference(end, fresh.State()));
    }

    [Fact]
    public void A_shift_that_has_only_just_begun_still_lifts_the_throttle_after_a_restore()
    {
        CommonCar car = Build();
        car.Launch();
        car.Drive(0, 90);
        car.GearUp();
        long[] then = car.State();
        // Stops before step 99, where Drive would shift up again.
        car.Drive(90, 99);
        long[] end = car.State();

        car.Restore(then);
        car.Drive(90, 99);
        Assert.Equal("", Difference(end, car.State()));
    }

    // The race only keeps the pedal down while traction control is inactive.
    [Fact]
    public void Traction_control_that_has_activated_itself_is_restored()
    {
        CommonCar car = Build(), fresh = Build();
        car.Launch();
        car.Drive(0, 10);
        Assert.True(car.PhysCar.useTC);

        fresh.Restore(car.State());
        Assert.True(fresh.PhysCar.useTC);
    }

    [Fact]
    public void Restoring_a_state_from_before_the_launch_resets_the_pitch_limit()
    {
        CommonCar car = Build();
        long[] before = car.State();
        Run(car, 0, 50);
        long[] end = car.State();

        // Launch sets a pitch limit that the run above did not have; the restored state has to
        // take it away again.
        car.Launch();
        car.Restore(before);
        Run(car, 0, 50);
        Assert.Equal("", Difference(end, car.State()));
    }

    [Fact]
    public void Every_entry_has_a_fixed_index_and_name()
    {
        long[] state = new CommonCar(new(), [], System.Numerics.Matrix4x4.Identity).State();
        var names = new List<string>();
        Car.GetStateNames(names);

        Assert.Equal(120, state.Length);
        Assert.Equal(120, names.Distinct().Count());
        Assert.Equal((2, 2, 2), (state[0], state[15], state[16]));
        Assert.Equal(
            ["car:m_useTC & car:m_autoClutch", "accel:Current", "turbo:_pressure", "car:m_targetGear",
                "FrontLeft:curRadius", "RearRight:FricMult", "body:_alignToHorizonRestriction", "body:m_matrix.M44"],
            new[] { 0, 9, 14, 15, 21, 96, 97, 119 }.Select(i => names[i]));
    }

    [Theory]
    [InlineData(2, 3, 0.5f, 2)]
    [InlineData(2, 3, 1, 3)]
    [InlineData(3, 2, 0.5f, 2)]
    public void An_interpolated_state_is_between_two_others(int fromGear, int toGear, float share, int gear)
    {
        CommonCar car = TestCar.Build();
        long[] from = car.State(), to = car.State();
        (from[16], to[16]) = (fromGear, toGear);
        (from[98], to[98]) = (Fix64.ONE, 3 * Fix64.ONE);

        // Gears are whole numbers: halfway between 2 and 3 gives 2 in either direction. Entry 98,
        // the speed along x, goes from 1 to 3 and is 2 halfway.
        car.PhysCar.LerpState(from, to, share);
        Assert.Equal(gear, car.State()[16]);
        Assert.Equal(1 + 2 * share, car.PhysCar.GetRigidBody().velocity.X);
    }

    [Fact]
    public void A_state_that_is_too_short_is_refused_completely()
    {
        CommonCar car = TestCar.Build();
        long[] before = car.State();
        Assert.Throws<ArgumentException>(() => car.Restore(new long[119]));
        // Nothing may have been changed by the refused call, even though 119 of the 120 entries
        // were there.
        Assert.Equal(before, car.State());
    }

    private static CommonCar Build()
    {
        CommonCar car = TestCar.Build();
        // The burn lasts about 75 steps, from step 60 to about 135, and so covers the moments 90
        // and 103.
        car.PhysCar.Engine.Nitro.Set(torque: 180, duration: 1.5f, attempts: 2);
        return car;
    }

    private static void Run(CommonCar car, int from, int to)
    {
        // The nitro fires once however a run is split: a run that ends at step 60 leaves it to the
        // one that starts there.
        if (from <= NitroStep && NitroStep < to)
        {
            car.Drive(from, NitroStep);
            Assert.True(car.ActivateNitro());
            from = NitroStep;
        }
        car.Drive(from, to);
    }

    /// <summary>
    /// Returns an empty string for equal states, so a failed assertion lists the deviating entries
    /// by name.
    /// </summary>
    private static string Difference(long[] expected, long[] actual)
    {
        var names = new List<string>();
        Car.GetStateNames(names);
        return string.Join(", ", names.Where((_, i) => expected[i] != actual[i]));
    }
}
