using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Creates instanced objects: many equal shapes that are drawn in one call.</summary>
internal static class Build
{
    /// <summary>Bounds that are always in view: instances are spread over the whole scene, so a camera nearly always sees some of them.</summary>
    private static readonly Box AlwaysVisible = new(Vector3.Zero, new(5000));

    public static SceneObject Row(string name, Mesh mesh, Material material, params IEnumerable<Instance> instances) => new(name)
    {
        new MeshRenderer { Mesh = mesh, Material = material, Instances = new([.. instances]), LocalBounds = AlwaysVisible },
    };

    /// <summary>A surface that only ray tests against the road find. It is never drawn, because the planar reflection would show it.</summary>
    public static SceneObject InvisibleRoad()
    {
        var ground = new SceneObject("ground") { new MeshRenderer { Mesh = Shapes.Floor, Enabled = false } };
        ground.Layer = Layers.Define("Road");
        return ground;
    }

    public static SceneObject Boxes(string name, params IEnumerable<Instance> boxes) =>
        Row(name, Shapes.Box, new("World/Solid"), boxes);

    /// <summary>Light tubes and their halos, drawn from the same instances.</summary>
    public static SceneObject Tubes(string name, params IEnumerable<Instance> tubes)
    {
        var instances = new InstanceBuffer([.. tubes]);
        var row = new SceneObject(name)
        {
            new MeshRenderer { Mesh = Shapes.Strip, Material = new("World/Tube"), Instances = instances, LocalBounds = AlwaysVisible },
        };
        if (instances.Instances.ToArray().Any(tube => tube.B.W > 0))
            row.Add(new MeshRenderer { Mesh = Shapes.Strip, Material = new("World/Halo"), Instances = instances, LocalBounds = AlwaysVisible });
        return row;
    }

    public static Instance Box(Vector3 center, Vector3 halfSize, Color color, float glow = 0, Quaternion? turn = null)
    {
        var q = turn ?? Quaternion.Identity;
        return new(new(center, 0), new(halfSize, 0), new(color.R, color.G, color.B, glow), new(q.X, q.Y, q.Z, q.W));
    }

    /// <param name="halo">Strength of the glow round it.</param>
    /// <param name="isSmall">Whether the lamp is drawn as a streak at speed.</param>
    public static Instance Tube(Vector3 from, Vector3 to, float radius, Color color, float strength, float halo = 0, bool isSmall = false) =>
        new(new(from, radius), new(to, halo), new(color.R * strength, color.G * strength, color.B * strength, isSmall ? 2 : 1));

    public static Instance Post(Vector3 from, Vector3 to, float radius, Color color) => Tube(from, to, radius, color, 1);
}
