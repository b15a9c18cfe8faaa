using QVX.Cloud.Shared.Utilities;

namespace Vantra;

/// <summary>
/// Random numbers for visual effects: sparks, shakes, idle motion. What decides a race or a reward uses the
/// deterministic generator of the rules.
/// </summary>
public sealed class VisualRandom
{
    private readonly Random _random;

    private VisualRandom(Random random) => _random = random;

    public VisualRandom(int seed) : this(new Random(seed)) { }

    /// <summary>For callers that need no seed. Thread-safe.</summary>
    public static VisualRandom Shared { get; } = new(RandomSource.Shared);

    /// <summary>Returns a number from 0 (included) to 1 (excluded).</summary>
    public float Next() => _random.NextSingle();

    /// <summary>Returns a number between two bounds, in either order.</summary>
    public float Between(float a, float b) => a + (b - a) * _random.NextSingle();

    /// <summary>Returns a whole number from 0 to below the bound; 0 when the bound is not positive.</summary>
    public int Below(int bound) => bound <= 0 ? 0 : _random.Next(bound);
}
