namespace QVX.Customizer;

/// <summary>From where a decal is put on a car.</summary>
public enum DecalView
{
    LEFT = 0,
    TOP = 1,
    RIGHT = 2,
}
