using QVX.Cloud.Shared.Utilities;

namespace Vantra;

/// <summary>
/// Chance for looks alone: sparks, shakes, idle motion. What decides a race or a reward draws from the
/// deterministic generator of the rules.
/// </summary>
public sealed class Chance
{
    private readonly Random _random;

    private Chance(Random random) => _random = random;

    public Chance(int seed) : this(new Random(seed)) { }

    /// <summary>For everybody who needs no seed; any thread may use it.</summary>
    public static Chance Shared { get; } = new(Dice.Shared);

    /// <summary>0 (included) to 1 (excluded).</summary>
    public float Next() => _random.NextSingle();

    /// <summary>Between two bounds in either order.</summary>
    public float Between(float a, float b) => a + (b - a) * _random.NextSingle();

    /// <summary>0 to below the bound; 0 when there is no room.</summary>
    public int Below(int bound) => bound <= 0 ? 0 : _random.Next(bound);
}
