using System.Numerics;

namespace Vantra;

/// <summary>A rectangle from its lower left corner; y runs up.</summary>
public readonly record struct Area(float X, float Y, float Width, float Height)
{
    public Area(Vector2 position, Vector2 size) : this(position.X, position.Y, size.X, size.Y) { }

    public static Area Between(Vector2 min, Vector2 max) => new(min, max - min);

    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(X + Width, Y + Height);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    /// <summary>The lower and left edges belong to the area, the others do not: neighbours share no point.</summary>
    public bool Contains(Vector2 point) =>
        point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;

    public bool Overlaps(Area other) =>
        X < other.X + other.Width && other.X < X + Width && Y < other.Y + other.Height && other.Y < Y + Height;

    /// <summary>Returns the area that both cover; empty when they do not meet.</summary>
    public Area Intersect(Area other)
    {
        var min = Vector2.Max(Min, other.Min);
        return new(min, Vector2.Max(Vector2.Min(Max, other.Max) - min, Vector2.Zero));
    }
}
