/*
 * Checks the tyre model: the forces at given slips, the slips at which grip is best, the limit at
 * extreme slip, the camber force and the effect of tyre size. Warm prepares a tyre of one type in
 * a fixed size; Settle then sets load and slip and computes the forces several times before
 * reading them. The tests of camber and size look at the parameters directly and need neither
 * helper.
 */
using FixMath;
using Vyro;
using Vyro.Internal;
using Xunit;

namespace Physics.Tests;

public class TyreTests
{
    // Slip ratios of 2, 5, 10 and 50 percent, then slip angles of 2, 5 and 10 degrees.
    [Theory]
    [InlineData(TyreType.Sport, new double[] { 2387, 3707, 3799, 3190, 2189, 3623, 3703 }, 7.51, 7.31)]
    [InlineData(TyreType.Racing, new double[] { 1871, 3751, 4732, 3928, 2326, 4217, 4600 }, 12.62, 8.47)]
    [InlineData(TyreType.Drag, new double[] { 1944, 4544, 7430, 7116, 2397, 4803, 5705 }, 20, 9.43)]
    public void Tyres_grip_as_measured(
        TyreType type, double[] expected, double bestRatio, double bestAngle)
    {
        Pacejka tyre = Warm(type);
        double[] along = [.. new[] { 0.02, 0.05, 0.1, 0.5 }.Select(ratio => Settle(tyre, ratio, 0).Fx)];
        // The best ratio is in percent, although SlipRatio takes a fraction; likewise the best
        // angle is in degrees, although SlipAngle takes radians.
        Assert.Equal(bestRatio, (double)tyre.BestSlipRatio, 0.01);
        double[] across = [.. new[] { 2.0, 5, 10 }.Select(angle => Settle(tyre, 0, angle).Fy)];
        Assert.Equal(bestAngle, (double)tyre.BestSlipAngle, 0.01);
        // Four forces along the tyre come first, then three across, each within 1 of its expected
        // value.
        Assert.Equal(expected, [.. along, .. across], (a, b) => Math.Abs(a - b) <= 1);
    }

    // Slip is divided by the speed, so a wheel that spins on a standing car has ratios in the thousands.
    [Theory]
    [InlineData(20000, 0)]
    [InlineData(20000, 80)]
    [InlineData(300000, 89)]
    [InlineData(-20000, -80)]
    public void A_spinning_wheel_on_a_standing_car_grips_no_more_than_at_its_best(double ratio, double angle)
    {
        (double fx, double fy) = Settle(Warm(TyreType.Sport), ratio, angle);
        // The sport tyre reaches about 3800 under the same load in the test above, so 3900 leaves
        // little room for more; the lower bound rules out a collapse of the force.
        Assert.InRange(double.Hypot(fx, fy), 1000, 3900);
    }

    [Theory]
    [InlineData(3, -5, 1)]
    [InlineData(5, -5, -1)]
    [InlineData(3, 5, 1.5)]
    [InlineData(1, -5, 1)]
    public void Camber_force_is_halved_with_the_slip_and_folds_back_against_it(double camber, double slip, double counts)
    {
        // Without a slip curve, only the force from camber remains.
        var tyre = new PacejkaParams { a112 = Fix64.One, a0 = Fix64.One, m_Fz = Fix64.One };
        // With the factors at 1 the result is the camber itself, folded back at 2 when the slip
        // has the opposite sign: 3 gives 4 - 3 = 1 and 5 gives 4 - 5 = -1. With the same sign it
        // is halved, so 3 gives 1.5.
        tyre.m_camber = (Fix64)camber;
        tyre.m_slipAngle = (Fix64)slip;
        Assert.Equal(counts, (double)tyre.CalcFy(Fix64.One, Fix64.One, sandOrGrass: false), 1e-6);
    }

    [Theory]
    [InlineData(TyreType.Sport, 255, 40, 0.27, 1433.333)]
    [InlineData(TyreType.Sport, 165, 60, 0.27, 1300)]
    [InlineData(TyreType.Racing, 255, 40, 0.27, 1700)]
    public void The_peak_depends_on_the_size_of_a_road_tyre(TyreType type, int width, int profile, double r, double b2)
    {
        var tyre = new Pacejka(new Wheel(new Car()));
        tyre.SetType(type, (Fix64)width, (Fix64)profile, (Fix64)r);
        // The size 255/40 gives 1433.333 on a sport tyre but 1700 on a racing tyre, so the type
        // has to be set together with the size.
        Assert.Equal(b2, (double)tyre.m_params.b2, 0.001);
    }

    private static Pacejka Warm(TyreType type)
    {
        var tyre = new Pacejka(new Wheel(new Car()));
        tyre.SetType(type, (Fix64)225, (Fix64)60, (Fix64)0.3382);
        tyre.CombineForcesCombinator(
            Fix64.Zero, Fix64.Zero, Fix64Vector3.Zero, Fix64Vector3.UnitZ, Fix64Vector3.UnitX, Fix64.Zero);
        return tyre;
    }

    /// <summary>Returns the forces once the optimal slip values have converged: each computation uses those of the previous one.</summary>
    private static (double Fx, double Fy) Settle(Pacejka tyre, double ratio, double angle, double load = 3000)
    {
        for (int i = 0; i < 5; i++)
        {
            tyre.NormalForce = (Fix64)load;
            tyre.SlipRatio = (Fix64)ratio;
            tyre.SlipAngle = (Fix64)double.DegreesToRadians(angle);
            tyre.Camber = Fix64.Zero;
            tyre.CalcForces(new DefaultMaterial());
        }
        return ((double)tyre.Fx, (double)tyre.Fy);
    }
}
