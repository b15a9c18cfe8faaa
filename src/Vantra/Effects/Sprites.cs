using System.Numerics;

namespace Vantra;

/// <summary>Flat meshes that effects draw with instancing.</summary>
internal static class Sprites
{
    /// <summary>x and y from -1 to 1.</summary>
    public static readonly Mesh Quad = Create("sprite", -1);

    /// <summary>x across from -1 to 1, y along from 0 to 1.</summary>
    public static readonly Mesh Ribbon = Create("ribbon", 0);

    /// <summary>
    /// What an effect draws until it plays: one instance without size. A driver finishes compiling a program when it first
    /// draws, which should happen while a scene loads, not at the first puff of smoke.
    /// </summary>
    public static readonly Instance[] Nothing = [default];

    /// <summary>Bounds for <see cref="Nothing"/>: every camera must draw it, wherever it looks.</summary>
    public static readonly Box Anywhere = new(Vector3.Zero, new(5000));

    private static Mesh Create(string name, float bottom)
    {
        var mesh = new Mesh(name) { Positions = [new(-1, bottom, 0), new(-1, 1, 0), new(1, 1, 0), new(1, bottom, 0)] };
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
