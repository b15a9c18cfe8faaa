/*
 * Checks the parts that shape engine torque: the torque curve, nitro, turbo, idle control and fuel
 * cut. Each test builds its own object, feeds it fixed inputs and compares the results with
 * expected numbers. No whole car is simulated; the timed parts advance when a test calls their
 * Update with s_dt, so elapsed time is a count of calls.
 */
using FixMath;
using Vyro;
using Vyro.Common;
using Vyro.Internal;

namespace Physics.Tests;

public class EngineTests
{
    private static readonly Fix64 s_dt = PhysicsConstants.FixedDeltaTime;

    // A curve without samples, which is generated: 129.5 N m at 1000 rpm, 222 at 2000, the peak, 259 at 8000.
    [Theory]
    [InlineData(4000, 500, 129.5)]
    [InlineData(4000, 3000, 296)]
    [InlineData(4000, 8000, 259)]
    [InlineData(4000, 12000, 148)]
    [InlineData(4000, 20000, 0)]
    [InlineData(8000, 7000, 345.333)]
    [InlineData(8000, 8000, 370)]
    [InlineData(8000, 9000, 370)]
    public void Torque_follows_the_curve(float peakRpm, int rpm, double torque)
    {
        var engine = new CarEngine();
        engine.Set(new CarDesc { engine = { maxTorque = 370, maxTorqueRPM = peakRpm } }.engine);
        // The curve is linear between its points: with the peak at 8000, 7000 rpm gives 222 + 148
        // × 5000 / 6000 = 345.333. Below 1000 rpm it stays at 129.5.
        Assert.Equal(torque, (double)engine.GetMaxTorqueAt(new Fix64(rpm)), 0.001);
    }

    [Fact]
    public void Torque_determines_starter_inertia_and_friction()
    {
        var engine = new CarEngine();
        // No Set call is made, so the engine's initial 370 N m applies: a fifth of it is 74.
        Assert.Equal(74, (double)engine.MaxStarterTorque, 0.001);
        Assert.Equal(0.32375, (double)engine.Inertia, 0.00001);
        Assert.Equal(0, (double)engine.GetBrakeTorque(new Fix64(9)));
        Assert.Equal(2 * 0.07 * 370, (double)engine.GetBrakeTorque(new Fix64(4000)), 0.001);
    }

    [Fact]
    public void Nitro_burns_for_its_duration_and_runs_out()
    {
        var engine = new CarEngine();
        NitroSystem nitro = engine.Nitro;
        Assert.False(nitro.Activate());

        // The single attempt matters for both refusals below: the second call finds the nitro
        // burning, the last one finds no attempts left.
        nitro.Set(torque: 50, duration: 2, attempts: 1);
        Assert.True(nitro.Activate());
        Assert.False(nitro.Activate());
        Assert.Equal(420, (double)engine.GetMaxTorqueAt(new Fix64(4000)));

        // A step is a hair shorter than 0.02 s.
        for (int step = 1; step <= 100; step++)
            nitro.Update(s_dt);
        Assert.True(nitro.IsActive);
        // 100 steps end just under the duration of 2 s, so it takes step 101 to end the burn.
        nitro.Update(s_dt);
        Assert.False(nitro.IsActive);
        Assert.Equal(370, (double)engine.GetMaxTorqueAt(new Fix64(4000)));
        Assert.False(nitro.Activate());
    }

    [Fact]
    public void The_turbo_builds_up_pressure_and_releases_it()
    {
        var turbo = new TurboSystem();
        turbo.Set(new CarDesc { engine = { turboCharged = true, turboPressure = 1 } }.engine);
        Step(accel: 1);
        Assert.Equal(0.028f, Pressure().Pressure, 1e-5f);
        for (int i = 0; i < 500; i++)
            Step(accel: 1);
        Assert.Equal(1.35, (double)turbo.EngineBoostMultiplier, 0.001);
        Assert.Equal(0, Pressure().BlowOff);

        // One backfire when the throttle closes, and another when a third of the pressure is gone.
        Step(accel: 0);
        Assert.True(turbo.IsExhaustShooting);
        Assert.Equal(0.7f, Pressure().BlowOff, 0.001f);
        // Counting starts after the backfire already seen in the first closed step, so one more is
        // left to find.
        int shots = 0;
        for (int i = 0; i < 200; i++)
        {
            Step(accel: 0);
            shots += turbo.IsExhaustShooting ? 1 : 0;
        }
        Assert.Equal(1, shots);

        void Step(int accel) => turbo.Update(s_dt, new Fix64(accel), new Fix64(4000), new Fix64(accel));

        (float Pressure, float BlowOff) Pressure()
        {
            turbo.Get(out float pressure, out float blowOff);
            return (pressure, blowOff);
        }
    }

    [Theory]
    [InlineData(0, 0.5)]
    [InlineData(800, 0.135)]
    [InlineData(1600, 0.01)]
    public void The_throttle_opens_before_the_engine_stalls(int rpm, double throttle)
    {
        var accelerator = new AcceleratorSystem();
        accelerator.UpdateIdle(new Fix64(rpm), new Fix64(800));
        Assert.Equal(throttle, (double)accelerator.EngineMultiplier, 1e-6);
    }

    [Fact]
    public void A_fuel_cut_fades_over_a_tenth_of_a_second()
    {
        // With pedal and value at full, a drop of the multiplier comes from the fuel cut alone.
        var accelerator = new AcceleratorSystem { Value = Fix64.One, PedalInput = Fix64.One };
        accelerator.Update(s_dt, Fix64.Zero, resetFuelTimer: true);
        Assert.Equal(Fix64.Zero, accelerator.EngineMultiplier);
        // One step of 0.02 s is a fifth of the fade, so about 0.2 is expected; nine more steps go
        // well past its end.
        accelerator.Update(s_dt, Fix64.Zero, resetFuelTimer: false);
        Assert.InRange((double)accelerator.EngineMultiplier, 0.1, 0.3);
        for (int i = 0; i < 9; i++)
            accelerator.Update(s_dt, Fix64.Zero, resetFuelTimer: false);
        Assert.Equal(Fix64.One, accelerator.EngineMultiplier);
    }
}
