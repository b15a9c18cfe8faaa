using QVX.Sound.Synthesis;

namespace QVX.Sound;

/// <summary>
/// Creates the music at the starting line. A player hears it some 500 times, so each time it starts with another root and another chord.
/// </summary>
public sealed class LineMusicFactory
{
    private readonly StartPointsHistory _roots = new(LineMusic.OpeningCount);

    // A root returns with the next chord, so that all pairs are used.
    private int _played = Random.Shared.Next(LineMusic.OpeningCount) * LineMusic.OpeningCount;

    public LineMusic Next(uint seed)
    {
        var root = _roots.NextIndex();
        return new(seed, root, root + _played++ / LineMusic.OpeningCount);
    }
}
