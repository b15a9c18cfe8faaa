using QVX.Sound.Synthesis;

namespace QVX.Sound;

/// <summary>The music on the line, some 500 times in a career: each time from another root and with another chord than before.</summary>
public sealed class LineOpenings
{
    private readonly StartPointsHistory _roots = new(LineMusic.Openings);

    // A root comes back with the next chord, so that all pairs have their turn.
    private int _played = Random.Shared.Next(LineMusic.Openings) * LineMusic.Openings;

    public LineMusic Next(uint seed)
    {
        var root = _roots.NextIndex();
        return new(seed, root, root + _played++ / LineMusic.Openings);
    }
}
