namespace QVX.UI;

/// <summary>What of a car's look is being changed.</summary>
public enum CarCustomizePart
{
    /// <summary>The player is choosing that.</summary>
    None = 0,
    BodyKits = 1,
    Rims = 2,
    Decals = 3,
    StockPaint = 4,
    CustomPaint = 5,
    UnderglowLight = 6,
    Smoke = 7,
}
