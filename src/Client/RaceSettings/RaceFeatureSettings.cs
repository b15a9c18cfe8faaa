using Game.Debug;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>The defaults of a race's features. One shared asset that nobody changes.</summary>
public sealed class RaceFeatureSettings
{
    public int NitroUsages { get; init; } = 1;
    public float BurnoutPerfectMultiplier { get; init; } = .95f;
    public float BurnoutGreatMultiplier { get; init; } = .7f;
    public float BurnoutGoodMultiplier { get; init; } = .5f;
    public float BurnoutDurationSec { get; init; } = 8;
    public float MoveCarsToStartDurationSec { get; init; } = 4;

    /// <summary>After which the race starts without the player.</summary>
    public float RaceAutoStartDelaySec { get; init; } = 1;

    public TrafficLightSettings.LightType TrafficLightType { get; init; } = TrafficLightSettings.LightType.ChristmasTree;
    public float DurationBetweenFirstAndSecondYellowSec { get; init; } = .4f;
    public float DurationBetweenSecondAndThirdYellowSec { get; init; } = .4f;
    public float DurationBetweenYellowAndGreenSec { get; init; } = .5f;

    /// <summary>Draws the time from yellow to green between the two that follow.</summary>
    public bool IsRandomGreen { get; init; }
    public float MinDurationBetweenYellowAndGreenSec { get; init; } = .4f;
    public float MaxDurationBetweenYellowAndGreenSec { get; init; } = 1.5f;
    public float DurationBetweenClassicYellowAndGreenSec { get; init; } = 3;

    public IReadOnlyList<CarBehaviourMoveToStartPreset> MoveToStartPresets { get; init; } = [];
    public IReadOnlyList<CarBehaviourBurnoutPreset> BurnoutPresets { get; init; } = [];

    /// <summary>How a car rolls from the burnout to the line. A type that is missing gets the default.</summary>
    /// <exception cref="InvalidOperationException">There is no default either.</exception>
    public CarBehaviourMoveToStartPreset GetPreset(CarBehaviourMoveToStartPresetType type) =>
        MoveToStartPresets.FirstOrDefault(preset => preset.Type == type) ??
        MoveToStartPresets.First(preset => preset.Type == CarBehaviourMoveToStartPresetType.Default);

    /// <inheritdoc cref="GetPreset(CarBehaviourMoveToStartPresetType)"/>
    public CarBehaviourBurnoutPreset GetPreset(CarBehaviourBurnoutPresetType type) =>
        BurnoutPresets.FirstOrDefault(preset => preset.Type == type) ??
        BurnoutPresets.First(preset => preset.Type == CarBehaviourBurnoutPresetType.Default);
}
