using QVX.Race;
using Vantra;

namespace Vyro;

/// <summary>How a car behaves in the burnout and on its way to the line. Sliding the throttle is judged more finely than tapping.</summary>
public sealed class CarBurnoutSettings : Component
{
    [Authored] public float MinZoneSize { get; init; } = BurnoutReplay.MinZone;
    [Authored] public float MaxZoneSize { get; init; } = BurnoutReplay.MaxZone;
    [Authored] public float MaxFrictionBoost { get; init; } = .5f;

    /// <summary>Without one the car has that of its class.</summary>
    [Authored(Optional = true)] public CarBehaviourBurnoutMinMaxPreset? BurnoutPreset { get; init; }
    [Authored] public CarBehaviourMoveToStartPresetType MoveCarToStartPresetType { get; init; }

    public float GetMinZoneSize(bool isAccelerometerSlider) => isAccelerometerSlider ? MinZoneSize : MinZoneSize * BurnoutReplay.TapZone;
    public float GetMaxZoneSize(bool isAccelerometerSlider) => isAccelerometerSlider ? MaxZoneSize : MaxZoneSize * BurnoutReplay.TapZone;
    public float GetMaxFrictionBoost(bool isAccelerometerSlider) => isAccelerometerSlider ? MaxFrictionBoost : MaxFrictionBoost * BurnoutReplay.TapGrip;
}

/// <summary>A burnout's values are blended between these by its power.</summary>
public sealed record CarBehaviourBurnoutMinMaxPreset
{
    public CarBehaviourBurnoutPreset Min { get; init; } = new();
    public CarBehaviourBurnoutPreset Max { get; init; } = new();
}

public sealed record CarBehaviourBurnoutPreset
{
    public CarBehaviourBurnoutPresetType Type { get; init; }

    /// <summary>Lean of the body, and its sway from side to side, over the burnout's progress.</summary>
    public Curve TiltCurve { get; init; } = new();
    public Curve StrafeCurve { get; init; } = new();

    /// <summary>Degrees.</summary>
    public float MaxBurnoutTiltAngle { get; init; } = 2;
    public float MaxBurnoutStrafeAngle { get; init; } = 5;
    public float MinBurnoutStrafeAngle { get; init; } = 1;
    public float BurnoutStrafeSpeed { get; init; } = 5;
    public float BurnoutShakeForce { get; init; } = .01f;
    public float BurnoutShakeFrequency { get; init; }
    public float BurnoutSmokeDensity { get; init; } = 1;

    /// <summary>The engine's own values are put back after a burnout that was driven by taps.</summary>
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

    /// <summary>Share of the way to the line, and lean of the body, over the roll's progress.</summary>
    public Curve MoveToStartCurve { get; init; } = new();
    public Curve TiltToStartCurve { get; init; } = new();

    /// <summary>Degrees.</summary>
    public float MaxMoveTiltAngle { get; init; } = 2;
}

public enum CarBehaviourMoveToStartPresetType { Default, Preset1, Preset2 }
