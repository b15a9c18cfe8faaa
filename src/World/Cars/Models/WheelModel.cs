using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>
/// One wheel in pieces. The axle lies along x, x grows outboard from the tyre's inner face; the pieces of left
/// and right wheels differ only in the caliper.
/// </summary>
public sealed class WheelModel
{
    public required Tyre Tyre { get; init; }
    public required ModelMesh Rubber { get; init; }
    public required ModelMesh Rim { get; init; }
    public required ModelMesh Disc { get; init; }

    /// <summary>Caliper and back plate: what does not turn.</summary>
    public required ModelMesh Caliper { get; init; }

    /// <summary>Prepares all pieces; see <see cref="PartModel.PrepareForRendering"/>.</summary>
    internal WheelModel PrepareForRendering(Detail detail)
    {
        var caliper = Reduce(Caliper);
        caliper.AddBackFaces(vertex => vertex.Finish == (float)Finish.Underbody);
        return new() { Tyre = Tyre, Rubber = Reduce(Rubber), Rim = Reduce(Rim), Disc = Reduce(Disc), Caliper = caliper };

        ModelMesh Reduce(ModelMesh mesh) => MeshSimplifier.Simplify(mesh, detail);
    }
}

internal static class WheelModeler
{
    private const int Round = 44;

    public static WheelModel Build(Blueprint car, bool front, bool left)
    {
        var tyre = front ? car.Wheels.FrontTyre : car.Wheels.RearTyre;
        return new WheelModel
        {
            Tyre = tyre,
            Rubber = Rubber(tyre),
            Rim = RimModeler.Build(car.Rim, tyre.Width, tyre.RimRadius,
                (front ? car.Rim.ConcaveF : car.Rim.ConcaveR) ?? car.Rim.Concave),
            Disc = Disc(tyre),
            Caliper = Caliper(tyre, front == left),
        };
    }

    private static ModelMesh Rubber(Tyre tyre)
    {
        float r = tyre.RimRadius, outer = tyre.Radius, wall = outer - r, width = tyre.Width, middle = width / 2;
        // From the outer bead over the tread to its middle; the other half mirrors it.
        Vector2[] half =
        [
            new(width - .020f, r - .006f), new(width - .008f, r + .04f * wall), new(width - .0015f, r + .26f * wall),
            new(width, r + .45f * wall), new(width - .003f, r + .68f * wall), new(width - .011f, r + .88f * wall),
            new(width - .022f, outer - .0035f), new(width - .036f, outer - .0003f),
            new(middle + .17f * width, outer), new(middle + .168f * width, outer - .007f),
            new(middle + .132f * width, outer - .007f), new(middle + .13f * width, outer),
        ];
        var mesh = new ModelMesh();
        var profile = half.Concat(half.Reverse().Select(p => new Vector2(width - p.X, p.Y))).ToArray();
        Loft.Turn(mesh, Vector3.Zero, Vector3.UnitX, profile, Finish.Tyre, Round);
        // For lettering and tread: the position on the sidewall from 0 to 1, and the sidewall's height relative to the tyre's radius.
        mesh.Unwrap(p => new((MathF.Sqrt(p.Y * p.Y + p.Z * p.Z) - r) / wall, wall / outer));
        return mesh;
    }

    private static ModelMesh Disc(Tyre tyre)
    {
        float r = .80f * (tyre.RimRadius - .02f), x = .52f * tyre.Width;
        var mesh = new ModelMesh();
        Loft.Turn(mesh, Vector3.Zero, Vector3.UnitX,
            [new(x - .024f, .06f), new(x - .024f, r), new(x, r), new(x, .55f * r), new(x + .012f, .5f * r), new(x + .012f, .03f)],
            Finish.Disc, 32);
        return mesh;
    }

    /// <summary>
    /// Builds the caliper, behind the axle on front wheels and ahead of it on rear ones. A left wheel is turned by 180 degrees, so its
    /// local z is reversed.
    /// </summary>
    private static ModelMesh Caliper(Tyre tyre, bool ahead)
    {
        float disc = .80f * (tyre.RimRadius - .02f), x = .52f * tyre.Width;
        var mesh = new ModelMesh();
        const int steps = 8;
        var sections = new Vector3[steps + 1][];
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos((i / (float)steps - .5f) * 1.15f + .12f);
            var end = i is 0 or steps ? .8f : 1;
            float low = disc * .58f, high = disc * 1.06f, half = .036f * end;
            sections[i] =
            [
                At(x - .012f - half, low), At(x - .012f - half, high - .01f), At(x - .012f - half + .012f, high),
                At(x - .012f + half - .012f, high), At(x - .012f + half, high - .01f), At(x - .012f + half, low),
            ];

            Vector3 At(float across, float radius) => new(across, radius * sin, (ahead ? 1 : -1) * radius * cos);
        }
        Loft.Add(mesh, sections, Finish.Caliper, caps: true);

        var plate = new Vector3[28];
        for (var i = 0; i < plate.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / plate.Length);
            plate[i] = new Vector3(.2f * tyre.Width, sin * (tyre.RimRadius - .008f), cos * (tyre.RimRadius - .008f));
        }
        Loft.AddCap(mesh, plate, Vector3.Zero, Finish.Underbody);
        return mesh;
    }
}
