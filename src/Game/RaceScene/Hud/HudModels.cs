using QVX.Race;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What the race HUD's views read and call. Implemented by the control models, and by a fake race for pictures of the HUD.</summary>
public interface IHudModels
{
    IHudTachometer Tachometer { get; }
    IHudGear Gear { get; }
    IHudNitro Nitro { get; }
    IHudBurnout Burnout { get; }
    IHudAccelerator Accelerator { get; }
    IHudRaceInfo RaceInfo { get; }
    IHudStart Start { get; }
    IHudAnimation Animation { get; }
}

public interface IHudTachometer
{
    bool IsActive { get; }

    /// <summary>Thousands on the scale. Normalised values are shares of the whole scale.</summary>
    int MaxRpm { get; }
    int Rpm { get; }
    float NormalizedRpm { get; }
    float NormalizedRevLimiter { get; }

    /// <summary>The needle and the numbers show a warning from this rpm on.</summary>
    float MaxRevLimiterIndication { get; }

    /// <summary>Whether there is a best window to hit now.</summary>
    bool ShowGrade { get; }
    float NormalizedMinOptimalRpm { get; }
    float NormalizedMaxOptimalRpm { get; }

    int Speed { get; }
    bool IsMetric { get; }
    bool UseTc { get; }
}

public interface IHudGear
{
    bool IsActive { get; }
    bool IsEnabled { get; }

    /// <summary>The present gear; 0 is neutral.</summary>
    int Value { get; }
    int MaxValue { get; }

    /// <summary>Grade that a shift would get now.</summary>
    Grade Grade { get; }
    event Action<Grade>? OnGearUp;
    void GearUp();
}

public interface IHudNitro
{
    bool IsActive { get; }
    bool IsEnabled { get; }
    bool IsBurning { get; }

    /// <summary>What is left, 0 to 1.</summary>
    float Progress { get; }
    void OnNitroButton();
}

public interface IHudBurnout
{
    /// <summary>Whether the race has a burnout that is not over.</summary>
    bool IsActive { get; }
    bool IsBurnoutZone { get; }

    /// <summary>Grade of the revs during the burnout; null before and after it.</summary>
    Grade? RevsGrade { get; }
    float NormalizedTiresTemperature { get; }

    /// <summary>Whole seconds left.</summary>
    int Countdown { get; }
    event Action<float>? OnBurnoutFinished;
}

public interface IHudAccelerator
{
    bool IsActive { get; }
    bool IsSlider { get; }
    float Value { get; }
    void OnAccelPress(PointerEvent e);
    void OnAccelRelease(PointerEvent e);
}

public interface IHudRaceInfo
{
    bool IsActive { get; }
    bool IsWetAsphalt { get; }

    /// <summary>Seconds; 0 before the start.</summary>
    float Time { get; }

    /// <summary>The time that counts; 0 until the line is crossed, and after a false start.</summary>
    float FinishTime { get; }
    Distance Distance { get; }
    float NormalizedPlayerPosition { get; }
    float? NormalizedOpponentPosition { get; }
}

public interface IHudStart
{
    bool IsActive { get; }

    /// <summary>How good the launch was, as the race records it; none until the car has left.</summary>
    Grade? LaunchGrade { get; }

    /// <summary>Whether the player has launched the car before the green light, which ends their race.</summary>
    bool IsFalseStart { get; }
    void OnStartButton(PointerEvent e);
}

public interface IHudAnimation
{
    /// <summary>Returns true once for each moment, when it has come.</summary>
    bool Activate(HudMoment moment);
}

/// <summary>Moments at which the dial is animated, in the order of a race.</summary>
public enum HudMoment { BurnoutAnim, RpmAfterBurnoutAnim, RpmWithoutBurnoutAnim, RaceAnim, FinishAnim }
