using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>A driver's control during the race.</summary>
/// <param name="Tick">Counted from the start of the race.</param>
/// <param name="Control">The control's code: 1 gear up, 2 nitro, 5 start.</param>
[Record]
public record struct RaceAction(long Tick, int Control);

/// <summary>The accelerator pedal at one tick on the start line.</summary>
/// <param name="Tick">Counted from the start of the race, so below 0.</param>
/// <param name="RawAcceleratorValue">A raw fixed-point number.</param>
[Record]
public record struct StartAcceleration(long Tick, long RawAcceleratorValue);

/// <param name="Distance">Metres.</param>
[Record]
public record struct TrackSettings(bool IsBurnout, bool IsWetAsphalt, float Distance);

/// <summary>One car's inputs, from which its race can be replayed.</summary>
/// <param name="Burnout">A raw fixed-point number.</param>
[Record]
public record struct CarRaceDetails(List<RaceAction>? RaceActions, List<StartAcceleration>? StartAccelerations, long Burnout);
