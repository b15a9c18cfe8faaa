/*
 * Checks how the wheel angles follow from the car's steer angle, toe and Ackerman setting, and how
 * far the assistant steers a standing and a moving car.
 */
using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro.Internal;

namespace Physics.Tests;

public class SteeringTests
{
    // In degrees: front left, front right, rear left, rear right.
    [Theory]
    [InlineData(0, 1, 0, new double[] { -1, 1, -1, 1 })]
    [InlineData(0.02, 0, 0, new double[] { 0.02, 0.02, 0, 0 })]
    [InlineData(20, 0, 100, new double[] { 20, 20, 0, 0 })]
    [InlineData(20, 0, 0, new double[] { 22.13, 18.23, 0, 0 })]
    public void Wheels_follow_the_car(double angle, float toe, float ackerman, double[] expected)
    {
        CommonCar car = TestCar.Build(desc =>
        {
            desc.frontSuspension.toeIn = desc.rearSuspension.toeIn = toe;
            desc.frontSuspension.ackerman = ackerman;
        });
        // With an Ackerman setting of 0 the front wheels follow the turning circle: its radius is
        // 2.6 / tan 20° = 7.14 m, and atan(2.6 / (7.14 ∓ 0.75)) gives 22.13° and 18.23°. At 100
        // they stay parallel.
        car.PhysCar.fSteerAngle = (Fix64)double.DegreesToRadians(angle);
        Assert.Equal(expected, car.PhysCar.m_wheels.Select(wheel => double.RadiansToDegrees((double)wheel.SteerAngle)),
            (a, b) => Math.Abs(a - b) < 0.01);
    }

    [Fact]
    public void The_assistant_steers_no_further_than_the_tyres_can_follow()
    {
        CommonCar standing = TestCar.Build(), rolling = TestCar.Build();
        rolling.Launch();
        rolling.Drive(0, 400);
        Assert.InRange(Steer(standing), 29.9, 30.1);
        Assert.InRange(Steer(rolling), 4, 12);

        var assistant = new SteerAssistant(standing.PhysCar);
        // Half of the 30° that the standing car allows.
        assistant.SteerAbsoluteParam(0.5f);
        Assert.Equal(15, float.RadiansToDegrees(assistant.SteerAngle), 0.001f);
        for (int i = 0; i < 50; i++)
            assistant.Steer(0, 0.02f);
        Assert.Equal(0, assistant.SteerAngle, 1e-6f);
    }

    private static double Steer(CommonCar car)
    {
        var assistant = new SteerAssistant(car.PhysCar);
        // Two seconds of the same input let the angle grow to its limit.
        for (int i = 0; i < 100; i++)
            assistant.Steer(0.3f, 0.02f);
        return float.RadiansToDegrees(assistant.SteerAngle);
    }
}
