using QVX.Race;
using Vantra;

namespace Vyro;

/// <summary>Settings for a car's burnout and its way to the line. Zones are smaller if the throttle is a slider than if it is tapped.</summary>
public sealed class CarBurnoutSettings : Component
{
    [Authored] public float MinZoneSize { get; init; } = BurnoutReplay.MinZone;
    [Authored] public float MaxZoneSize { get; init; } = BurnoutReplay.MaxZone;
    [Authored] public float MaxFrictionBoost { get; init; } = .5f;

    /// <summary>Null for the preset of the car's class.</summary>
    [Authored(Optional = true)] public CarBehaviourBurnoutMinMaxPreset? BurnoutPreset { get; init; }
    [Authored] public CarBehaviourMoveToStartPresetType MoveCarToStartPresetType { get; init; }

    public float GetMinZoneSize(bool isAccelerometerSlider) => isAccelerometerSlider ? MinZoneSize : MinZoneSize * BurnoutReplay.TapZone;
    public float GetMaxZoneSize(bool isAccelerometerSlider) => isAccelerometerSlider ? MaxZoneSize : MaxZoneSize * BurnoutReplay.TapZone;
    public float GetMaxFrictionBoost(bool isAccelerometerSlider) => isAccelerometerSlider ? MaxFrictionBoost : MaxFrictionBoost * BurnoutReplay.TapGrip;
}

/// <summary>The values of a burnout are interpolated between these by its power.</summary>
public sealed record CarBehaviourBurnoutMinMaxPreset
{
    public CarBehaviourBurnoutPreset Min { get; init; } = new();
    public CarBehaviourBurnoutPreset Max { get; init; } = new();
}

public sealed record CarBehaviourBurnoutPreset
{
    public CarBehaviourBurnoutPresetType Type { get; init; }

    /// <summary>Lean of the body over the burnout's progress.</summary>
    public Curve TiltCurve { get; init; } = new();
    /// <summary>Sway from side to side over the burnout's progress.</summary>
    public Curve StrafeCurve { get; init; } = new();

    /// <summary>Degrees.</summary>
    public float MaxBurnoutTiltAngle { get; init; } = 2;
    public float MaxBurnoutStrafeAngle { get; init; } = 5;
    public float MinBurnoutStrafeAngle { get; init; } = 1;
    public float BurnoutStrafeSpeed { get; init; } = 5;
    public float BurnoutShakeForce { get; init; } = .01f;
    public float BurnoutShakeFrequency { get; init; }
    public float BurnoutSmokeDensity { get; init; } = 1;

    /// <summary>
    /// Inertia and brake torque of the engine in a burnout that is driven by taps. The engine's own values are restored afterwards.
    /// </summary>
    public float TapInertiaRatio { get; init; } = BurnoutReplay.TapInertia;
    public float TapBreakTorque { get; init; } = BurnoutReplay.TapBrakeTorque;
}

/// <summary>The weakest and the strongest burnout of each car class.</summary>
public enum CarBehaviourBurnoutPresetType
{
    Default, DMin, DMax, CMin, CMax, BMin, BMax, B1Min, B1Max, AMin, AMax, A1Min, A1Max, SMin, SMax, S1Min, S1Max,
}

public sealed record CarBehaviourMoveToStartPreset
{
    public CarBehaviourMoveToStartPresetType Type { get; init; }

    /// <summary>Share of the way to the line over the roll's progress.</summary>
    public Curve MoveToStartCurve { get; init; } = new();
    /// <summary>Lean of the body over the roll's progress.</summary>
    public Curve TiltToStartCurve { get; init; } = new();

    /// <summary>Degrees.</summary>
    public float MaxMoveTiltAngle { get; init; } = 2;
}

public enum CarBehaviourMoveToStartPresetType { Default, Preset1, Preset2 }
