using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Area of the paint map that a piece of skin is mapped to.</summary>
internal enum Chart : byte { Top, Nose, Tail, Flank }

internal struct SkinPoint
{
    public Vector3 Position;
    public Vector3 Normal;

    /// <summary>Distance around the body from the centre of the nose.</summary>
    public float Round;
}

internal struct SkinFace
{
    public int A, B, C;
    public Chart Chart;
    public bool IsCabin;
    public Finish Finish;
    public BodyPart Part;
}

/// <summary>The right half of the body's skin as triangles that share their points.</summary>
internal sealed class Skin
{
    public List<SkinPoint> Points { get; } = [];
    public List<SkinFace> Faces { get; private set; } = [];

    /// <summary>Distance around the body from the centre of the nose to that of the tail.</summary>
    public float Length { get; init; }

    public Skin Copy()
    {
        var copy = new Skin { Length = Length };
        copy.Points.AddRange(Points);
        copy.Faces.AddRange(Faces);
        return copy;
    }

    public int Add(SkinPoint point)
    {
        Points.Add(point);
        return Points.Count - 1;
    }

    /// <returns>The previous list, for reuse.</returns>
    public List<SkinFace> Replace(List<SkinFace> faces)
    {
        var old = Faces;
        Faces = faces;
        return old;
    }
}
