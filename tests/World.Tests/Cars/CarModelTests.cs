using System.Numerics;
using Newtonsoft.Json;
using Q2X.RaceServer.Common;
using QVX.Presentation.Models;

namespace QVX.Tests;

/// <summary>Guarantees of the model generator that hold for every car, whatever its blueprint.</summary>
public class CarModelTests
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "cars");

    public static TheoryData<string> Cars => [.. Directory.GetFiles(Folder, "*.json").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];

    [Theory, MemberData(nameof(Cars))]
    public void TheSurfaceIsClosedAndFacesOutwards(string car)
    {
        var model = Build(car).Build();

        float area = 0, inward = 0;
        foreach (var mesh in Meshes(model))
            ForEachTriangle(mesh, (a, b, c) =>
            {
                var normal = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
                area += normal.Length();
                if (a.Across == default && Vector3.Dot(normal, a.Normal + b.Normal + c.Normal) < 0) inward += normal.Length();
            });

        Assert.InRange(inward / area, 0, .0005f);
        Assert.All(Meshes(model), mesh =>
        {
            foreach (var vertex in mesh.Vertices)
                if (!(vertex.Position.Length() < 6 && Math.Abs(vertex.Normal.Length() - 1) < .01f)) Assert.Fail($"{vertex.Position} {vertex.Normal}");
        });
    }

    [Theory, MemberData(nameof(Cars))]
    public void PaintedFacesNeverOverlapInThePaintTexture(string car)
    {
        const int size = 1024;
        var taken = new byte[size * size];
        var model = Build(car).Build();
        foreach (var part in Enum.GetValues<BodyPart>())
            ForEachTriangle(model[part][MaterialSlot.Paint], (a, b, c) =>
            {
                if (a.Finish == (float)Finish.Paint) Fill(taken, size, a.Uv * size, b.Uv * size, c.Uv * size);
            });

        var twice = taken.Count(count => count > 1) / (float)taken.Count(count => count > 0);
        Assert.InRange(twice, 0, .004f);
    }

    /// <summary>The physics uses its own description of the wheels. They must fit into the model's wheel arches and stand on the road.</summary>
    [Theory, MemberData(nameof(Cars))]
    public void WheelsFitTheirArches(string car)
    {
        var modeler = Build(car);
        var body = modeler.Build();
        var physics = JsonConvert.DeserializeObject<FullCarDesc>(File.ReadAllText(Path.Combine(Folder, "physics", car + ".json")))!;
        foreach (var front in (bool[])[true, false])
        {
            var (wheel, place) = (modeler.BuildWheel(front, left: false), modeler.WheelPlace(front, left: false));
            var outer = wheel.Rubber.Vertices.ToArray().Max(v => v.Position.X);
            var lowest = wheel.Rubber.Vertices.ToArray().Min(v => v.Position.Y);

            Assert.Equal(wheel.Tyre.Width, outer, .002f);
            Assert.InRange(place.Y + lowest, -.001f, .003f);
            Assert.InRange(place.X + outer, body.Max.X - .2f, body.Max.X);
            Assert.Equal(physics.Wheels[front ? 1 : 3].X, place.X, .005f);
        }
    }

    /// <summary>Otherwise, light would shine through between parts, and gaps between panels would end too early.</summary>
    [Theory, InlineData("maravel_orcan"), InlineData("kettra_boxen")]
    public void ASimplifiedCarKeepsItsBordersGapsAndSize(string car)
    {
        var whole = Build(car).Build();
        var (before, after) = (0, 0);
        foreach (var mesh in Meshes(whole))
        {
            var reduced = MeshSimplifier.Simplify(mesh, Detail.Fine);
            (before, after) = (before + mesh.Indices.Length, after + reduced.Indices.Length);

            Assert.Equal(Borders(mesh), Borders(reduced));
            Assert.Equal(Gaps(mesh), Gaps(reduced));
            Assert.Equal(1, (Area(reduced) + .001f) / (Area(mesh) + .001f), .01f);
        }
        Assert.InRange(after, before * .5, before * .85);

        static int Gaps(ModelMesh mesh)
        {
            var count = 0;
            ForEachTriangle(mesh, (a, b, c) => count += a.Across != default || b.Across != default || c.Across != default ? 1 : 0);
            return count;
        }

        static float Area(ModelMesh mesh)
        {
            var area = 0f;
            ForEachTriangle(mesh, (a, b, c) => area += Vector3.Cross(b.Position - a.Position, c.Position - a.Position).Length());
            return area;
        }

        // Edges that belong to a single triangle, by their ends in hundredths of a millimetre.
        static HashSet<(Vector3, Vector3)> Borders(ModelMesh mesh)
        {
            var edges = new HashSet<(Vector3, Vector3)>();
            ForEachTriangle(mesh, (a, b, c) =>
            {
                var (p, q, r) = (Place(a), Place(b), Place(c));
                if (p == q || q == r || r == p) return;
                foreach (var (from, to) in ((Vector3, Vector3)[])[(p, q), (q, r), (r, p)])
                    if (!edges.Remove((to, from))) edges.Add((from, to));
            });
            return edges;
        }

        static Vector3 Place(ModelVertex vertex) => Vector3.Round(vertex.Position * 1e5f);
    }

    [Fact]
    public void TheEdgeOfAnEarlierCutAlsoBordersTheNextPart()
    {
        var car = Blueprint.Parse(File.ReadAllText(Path.Combine(Folder, "maravel_orcan.json")));
        var form = new BodyForm(car);
        var skin = SkinSculptor.Sculpt(form);

        var border = Border(cutBefore: false);

        Assert.InRange(border, 1.5f, 4);
        Assert.Equal(border, Border(cutBefore: true), .005f);

        float Border(bool cutBefore)
        {
            var body = new BodyBuilder(car, form, skin);
            if (cutBefore) body.Recolour(View.Front, new([new(.1f, .3f), new(.4f, .3f), new(.4f, .4f), new(.1f, .4f)]), Finish.Second, _ => true);
            var piece = body.Cut(View.Front, new([new(-.5f, .2f), new(.8f, .2f), new(.8f, .4f), new(-.5f, .4f)]));
            return piece.Border.Sum(edge => Vector3.Distance(body.Skin.Points[edge.A].Position, body.Skin.Points[edge.B].Position));
        }
    }

    [Fact]
    public void ABodyKitOnlyChangesItsOwnPart()
    {
        var modeler = Build("mizara_kado");
        var (stock, kit) = (modeler.Build(), modeler.BuildKit("hood", "a"));

        Assert.NotEqual(stock[BodyPart.Hood][MaterialSlot.Paint].VertexCount, kit[BodyPart.Hood][MaterialSlot.Paint].VertexCount);
        Assert.Equal(stock[BodyPart.Doors][MaterialSlot.Paint].VertexCount, kit[BodyPart.Doors][MaterialSlot.Paint].VertexCount);
    }

    private static CarModeler Build(string car) => new(Blueprint.Parse(File.ReadAllText(Path.Combine(Folder, car + ".json"))));

    private static IEnumerable<ModelMesh> Meshes(CarModel model) =>
        from part in Enum.GetValues<BodyPart>()
        from coat in Enum.GetValues<MaterialSlot>()
        select model[part][coat];

    private static void ForEachTriangle(ModelMesh mesh, Action<ModelVertex, ModelVertex, ModelVertex> use)
    {
        for (var i = 0; i < mesh.Indices.Length; i += 3)
            use(mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]], mesh.Vertices[mesh.Indices[i + 2]]);
    }

    /// <summary>Counts the pixels whose centre is clearly inside of a triangle.</summary>
    private static void Fill(byte[] taken, int size, Vector2 a, Vector2 b, Vector2 c)
    {
        var area = Cross(b - a, c - a);
        if (Math.Abs(area) < 1e-3f) return;
        Vector2 min = Vector2.Min(Vector2.Min(a, b), c), max = Vector2.Max(Vector2.Max(a, b), c);
        for (var y = Math.Max((int)min.Y, 0); y <= Math.Min(max.Y, size - 1); y++)
            for (var x = Math.Max((int)min.X, 0); x <= Math.Min(max.X, size - 1); x++)
            {
                var p = new Vector2(x + .5f, y + .5f);
                float u = Cross(p - a, c - a) / area, v = Cross(b - a, p - a) / area;
                if (u > .001f && v > .001f && u + v < .999f) taken[y * size + x]++;
            }

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }
}
