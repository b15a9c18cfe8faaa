namespace Vantra.Audio;

/// <summary>A value that moves towards its target by the same step in every block, so that no change is heard as a click.</summary>
/// <param name="value">The initial value.</param>
/// <param name="seconds">Time to move from 0 to 1.</param>
public struct SmoothedValue(float value, float seconds)
{
    private readonly float _step = Mixer.BlockSeconds / seconds;

    public float Value { get; private set; } = value;

    /// <returns>The value after this block.</returns>
    public float Next(float target) => Value = Maths.MoveTowards(Value, target, _step);
}
