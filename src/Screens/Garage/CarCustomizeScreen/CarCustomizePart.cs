namespace QVX.UI;

/// <summary>The part of a car's look that the player is changing.</summary>
public enum CarCustomizePart
{
    /// <summary>The list of parts is open.</summary>
    None = 0,
    BodyKits = 1,
    Rims = 2,
    Decals = 3,
    StockPaint = 4,
    CustomPaint = 5,
    UnderglowLight = 6,
    Smoke = 7,
}
