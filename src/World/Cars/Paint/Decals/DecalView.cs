namespace QVX.Customizer;

/// <summary>Side from which a decal is projected onto a car.</summary>
public enum DecalView
{
    LEFT = 0,
    TOP = 1,
    RIGHT = 2,
}
