using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>A driver in helmet and overall, sitting at the origin with the floor at height 0. Seen only through dark glass.</summary>
public static class DriverModeler
{
    /// <summary>Pivot of the head, and the centre between the hands.</summary>
    public static readonly Vector3 Neck = new(0, .70f, -.27f), Hands = new(0, .60f, .50f);

    public static ModelMesh Body()
    {
        var mesh = new ModelMesh();
        Loft.RoundedBox(mesh, new(0, .25f, .02f), new(.17f, .09f, .20f), .6f, Finish.Second, around: 12, along: 6);
        Loft.RoundedBox(mesh, new(0, .47f, -.19f), new(.20f, .24f, .11f), .7f, Finish.Second,
            Quaternion.CreateFromAxisAngle(Vector3.UnitX, -.3f), 14, 8);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            Limb(mesh, new(side * .09f, .25f, .15f), new(side * .11f, .30f, .50f), .075f);
            Limb(mesh, new(side * .11f, .30f, .50f), new(side * .10f, .05f, .80f), .055f);
            Limb(mesh, new(side * .21f, .62f, -.22f), new(side * .26f, .46f, .12f), .05f);
            Limb(mesh, new(side * .26f, .46f, .12f), Hands + new Vector3(side * .17f, 0, -.03f), .04f);
        }
        return mesh;
    }

    /// <summary>Returns the head, with the neck as its origin.</summary>
    public static ModelMesh Head()
    {
        var mesh = new ModelMesh();
        Loft.RoundedBox(mesh, new(0, .13f, .01f), new(.125f, .135f, .145f), .85f, Finish.Stripe, around: 20, along: 12);
        // The visor lies a little proud of the shell.
        Loft.RoundedBox(mesh, new(0, .15f, .045f), new(.121f, .062f, .124f), .8f, Finish.Black, around: 16, along: 8);
        return mesh;
    }

    /// <summary>Returns the gloves, with the centre between the hands as their origin.</summary>
    public static ModelMesh Gloves()
    {
        var mesh = new ModelMesh();
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            Loft.RoundedBox(mesh, new(side * .17f, 0, 0), new(.035f, .045f, .04f), .8f, Finish.Stripe, around: 10, along: 6);
        return mesh;
    }

    private static void Limb(ModelMesh mesh, Vector3 from, Vector3 to, float radius)
    {
        var axis = to - from;
        var length = axis.Length();
        Loft.Turn(mesh, from, axis,
            [new(-.6f * radius, .001f), new(0, radius * .85f), new(.5f * length, radius), new(length, radius * .8f), new(length + .5f * radius, .001f)],
            Finish.Second, 10);
    }
}
