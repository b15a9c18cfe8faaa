namespace QVX.Packing;

/// <summary>A rectangle, given by its lower left corner and its size.</summary>
public readonly record struct UVRect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;

    public bool IsContainedIn(UVRect other) => X >= other.X && Y >= other.Y && Right <= other.Right && Top <= other.Top;
}
