using FixMath;

namespace Vyro.Internal;

/// <summary>The engine's parameters and the systems around it. Speeds in rpm.</summary>
public sealed class CarEngine
{
    /// <summary>The speed at which the starter's torque falls to zero.</summary>
    public static readonly Fix64 MaxStarterRpm = (Fix64)800f;

    // Inertia per 200 N·m of the engine's peak torque.
    private static readonly Fix64 DiffInertiaMultiplier = FConst.F0_05;
    private static readonly Fix64 InertiaMultiplier = (Fix64)0.175f;

    private readonly TorqueRpmCurve _curve;
    private Fix64 _brakeTorqueRatio = FConst.F0_07;

    public CarEngine()
    {
        _curve = new TorqueRpmCurve(HandleCurveChanged);
        _curve.Set();
        Nitro = new NitroSystem(_curve);
    }

    public NitroSystem Nitro { get; }
    public TurboSystem Turbo { get; } = new();
    public AcceleratorSystem Accelerator { get; } = new();

    public Fix64 IdleRpm { get; set; } = (Fix64)500f;

    /// <summary>The engine stalls below this.</summary>
    public Fix64 MinStarterRpm { get; set; } = (Fix64)300f;

    public Fix64 RevLimiterRpm { get; set; } = new(8000);

    public Fix64 MaxStarterTorque { get; set; }

    public Fix64 Inertia { get; set; }
    public Fix64 DiffInertia { get; set; }
    public Fix64 GearBoxInertia { get; set; }

    /// <summary>Scales all three inertias.</summary>
    public Fix64 InertiaRatio { get; set; } = Fix64.One;

    public void Set(CarDesc.Engine data)
    {
        InertiaRatio = (Fix64)data.inertiaRatio;
        IdleRpm = (Fix64)data.idleRPM;
        _brakeTorqueRatio = (Fix64)data.brakeTorqueRatio;
        RevLimiterRpm = (Fix64)data.revLimiter;
        MinStarterRpm = (Fix64)data.cutRPM;
        _curve.Set(data);
        Turbo.Set(data);
    }

    public void Update(Fix64 dt) => Nitro.Update(dt);

    /// <summary>Returns the full-throttle torque, including that of active nitro.</summary>
    public Fix64 GetMaxTorqueAt(Fix64 rpm) => _curve.GetMaxTorqueAt(rpm);

    /// <summary>Returns the engine's friction, which grows with its speed and its peak torque.</summary>
    public Fix64 GetBrakeTorque(Fix64 rpm)
    {
        if (rpm < FConst.F10)
            return Fix64.Zero;
        Fix64 speed = FConst.F0_5;
        if (_curve.MaxRpm != Fix64.Zero)
            speed += FConst.F1_5 * rpm / _curve.MaxRpm;
        return _brakeTorqueRatio * speed * _curve.MaxTorque;
    }

    private void HandleCurveChanged()
    {
        MaxStarterTorque = _curve.MaxTorque * FConst.F0_2;
        Fix64 strength = _curve.MaxTorque / new Fix64(200) * InertiaRatio;
        DiffInertia = DiffInertiaMultiplier * strength;
        Inertia = InertiaMultiplier * strength;
        GearBoxInertia = DiffInertiaMultiplier * strength;
    }
}
