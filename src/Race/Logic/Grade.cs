namespace QVX.Race;

/// <summary>How well the revs were met.</summary>
public enum Grade
{
    EARLY = 0,
    OVERREV = 1,
    GOOD = 2,
    PERFECT = 3,
}
