namespace QVX.Race;

/// <summary>How close the engine speed was to the optimum.</summary>
public enum Grade
{
    EARLY = 0,
    OVERREV = 1,
    GOOD = 2,
    PERFECT = 3,
}
