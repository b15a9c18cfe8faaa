using Game.Debug;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Default settings of a race's features. A shared, immutable asset.</summary>
public sealed class RaceFeatureSettings
{
    public int NitroUsages { get; init; } = 1;
    public float BurnoutPerfectMultiplier { get; init; } = .95f;
    public float BurnoutGreatMultiplier { get; init; } = .7f;
    public float BurnoutGoodMultiplier { get; init; } = .5f;
    public float BurnoutDurationSec { get; init; } = 8;
    public float MoveCarsToStartDurationSec { get; init; } = 4;

    /// <summary>How long the start waits for the player before the race begins without them.</summary>
    public float RaceAutoStartDelaySec { get; init; } = 1;

    public TrafficLightSettings.LightType TrafficLightType { get; init; } = TrafficLightSettings.LightType.ChristmasTree;
    public float DurationBetweenFirstAndSecondYellowSec { get; init; } = .4f;
    public float DurationBetweenSecondAndThirdYellowSec { get; init; } = .4f;
    public float DurationBetweenYellowAndGreenSec { get; init; } = .5f;

    /// <summary>Whether the time from yellow to green is random, between the two values below.</summary>
    public bool IsRandomGreen { get; init; }
    public float MinDurationBetweenYellowAndGreenSec { get; init; } = .4f;
    public float MaxDurationBetweenYellowAndGreenSec { get; init; } = 1.5f;
    public float DurationBetweenClassicYellowAndGreenSec { get; init; } = 3;

    public IReadOnlyList<CarBehaviourMoveToStartPreset> MoveToStartPresets { get; init; } = [];
    public IReadOnlyList<CarBehaviourBurnoutPreset> BurnoutPresets { get; init; } = [];

    /// <summary>Returns how a car rolls from the burnout to the line, or the default if the type has no preset.</summary>
    /// <exception cref="InvalidOperationException">There is no default preset.</exception>
    public CarBehaviourMoveToStartPreset GetPreset(CarBehaviourMoveToStartPresetType type) =>
        MoveToStartPresets.FirstOrDefault(preset => preset.Type == type) ??
        MoveToStartPresets.First(preset => preset.Type == CarBehaviourMoveToStartPresetType.Default);

    /// <inheritdoc cref="GetPreset(CarBehaviourMoveToStartPresetType)"/>
    public CarBehaviourBurnoutPreset GetPreset(CarBehaviourBurnoutPresetType type) =>
        BurnoutPresets.FirstOrDefault(preset => preset.Type == type) ??
        BurnoutPresets.First(preset => preset.Type == CarBehaviourBurnoutPresetType.Default);
}
