namespace QVX;

/// <summary>Quality of the graphics. The numbers are stored in the player's settings.</summary>
public enum QualityLevel
{
    Low = 0,
    Medium = 1,
    High = 2,
}
