using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Where on the paint map a piece of skin lies.</summary>
internal enum Chart : byte { Top, Nose, Tail, Flank }

internal struct SkinPoint
{
    public Vector3 Position;
    public Vector3 Normal;

    /// <summary>Way round the body from the nose's centre.</summary>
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

    /// <summary>Way round the body from the nose's centre to the tail's.</summary>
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

    /// <returns>The list that held them until now, for another use.</returns>
    public List<SkinFace> Replace(List<SkinFace> faces)
    {
        var old = Faces;
        Faces = faces;
        return old;
    }
}
