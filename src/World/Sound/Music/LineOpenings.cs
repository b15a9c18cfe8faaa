using QVX.Sound.Synthesis;

namespace QVX.Sound;

/// <summary>
/// Creates the music at the starting line. A player hears it some 500 times, so each time it starts with another root and another chord.
/// </summary>
public sealed class LineOpenings
{
    private readonly StartPointsHistory _roots = new(LineMusic.Openings);

    // A root returns with the next chord, so that all pairs are used.
    private int _played = Random.Shared.Next(LineMusic.Openings) * LineMusic.Openings;

    public LineMusic Next(uint seed)
    {
        var root = _roots.NextIndex();
        return new(seed, root, root + _played++ / LineMusic.Openings);
    }
}
