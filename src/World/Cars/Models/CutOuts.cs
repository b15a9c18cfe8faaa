using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Cuts lamps, openings, second colours and panels out of the skin: everything that a blueprint draws as an outline.</summary>
internal static class CutOuts
{
    /// <summary>The region names that an outline may use instead of points.</summary>
    private const string RoofRegion = "ROOF", CabinRegion = "CABIN";

    private static readonly Dictionary<string, BodyPart> PanelParts = new()
    {
        ["door"] = BodyPart.Doors, ["door2"] = BodyPart.Doors, ["hood"] = BodyPart.Hood,
        ["f_bumper"] = BodyPart.FrontBumper, ["r_bumper"] = BodyPart.RearBumper, ["trunk"] = BodyPart.Trunk,
    };

    public static void Cut(BodyBuilder body)
    {
        var car = body.Car;
        foreach (var (name, lamp) in car.LampsFront) CutLamp(body, name, lamp, View.Front);
        foreach (var (name, lamp) in car.LampsRear) CutLamp(body, name, lamp, View.Rear);
        foreach (var opening in car.Openings.Values) CutOpening(body, opening);
        foreach (var skin in car.Skins.Values)
        {
            var outline = Shape(body, skin);
            var patch = body.Recolour(skin.View ?? View.Side, outline, skin.Mat ?? Finish.Second, IsPaint);
            if (skin.Out > 0 && !patch.IsEmpty) AddBar(body, patch, outline, skin);
        }
        CutPanels(body);
    }

    private static bool IsPaint(SkinFace face) => face.Finish == Finish.Paint;

    private static Outline Shape(BodyBuilder body, OutlinePlan plan) => plan.Poly.Region switch
    {
        null => new Outline(plan.Poly.Points, plan.Round),
        RoofRegion => Glazing.Roof(body),
        CabinRegion => new Outline([new(-9, -9), new(9, -9), new(9, 9), new(-9, 9)]),
        var name => throw new InvalidDataException($"{body.Car.Id}: unknown region \"{name}\"."),
    };

    private static void CutLamp(BodyBuilder body, string name, OutlinePlan plan, View usual)
    {
        const float glassUnder = .002f;
        var depth = plan.Depth ?? .035f;
        var view = plan.View ?? usual;
        var patch = body.Cut(view, Shape(body, plan), IsPaint);
        if (patch.IsEmpty) return;

        body.AddFaces(patch.Faces, Finish.Lamp, BodyPart.Shell, Sunk);
        var edge = new CutEdge(body, patch);
        edge.AddWalls(BodyPart.Shell, Finish.Lamp, Sunk);
        edge.AddGap(BodyPart.Shell);
        body.AddFaces(patch.Faces, plan.Cover ?? Finish.ClearGlass, BodyPart.Shell, p => p.Position - p.Normal * glassUnder);
        LampElements.Add(body, BodyPart.Shell, patch, plan.Elements, depth, usual == View.Front);

        if (plan.Elements.Length > 0)
        {
            var first = plan.Elements[0];
            var place = first.Pts.Length > 0 ? first.Pts[first.Pts.Length / 2] : first.C;
            body.ShellLocators.Add(new((usual == View.Front ? "front_" : "rear_") + name, patch.At(place).Position));
        }

        Vector3 Sunk(SkinPoint p) => p.Position - p.Normal * depth;
    }

    private static void CutOpening(BodyBuilder body, OutlinePlan plan)
    {
        var depth = plan.Depth ?? .06f;
        var outline = Shape(body, plan);
        var patch = body.Cut(plan.View ?? View.Front, outline, IsPaint);
        if (patch.IsEmpty) return;

        var part = PartAt(body, patch);
        body.AddFaces(patch.Faces, plan.Mat ?? Finish.Grille, part, Sunk);
        var edge = new CutEdge(body, patch);
        edge.AddWalls(part, Finish.Matte, Sunk);
        if (plan.Frame is { } frame) edge.AddFrame(part, frame, plan.FrameW, plan.FrameH);
        Slats.Add(body, part, patch, outline, plan);
        LampElements.Add(body, part, patch, plan.Elements, Math.Min(depth, .04f), plan.View != View.Rear);
        foreach (var lamp in plan.Elements.Take(1))
            body.ShellLocators.Add(new("front_head", patch.At(lamp.Pts.Length > 0 ? lamp.Pts[0] : lamp.C).Position));

        Vector3 Sunk(SkinPoint p) => p.Position - RecessAxis(p.Normal) * depth;
    }

    /// <summary>
    /// Returns the axis along which an opening is recessed: nearly horizontal in the flank and the nose, the normal where the skin lies
    /// flat.
    /// </summary>
    public static Vector3 RecessAxis(Vector3 normal) =>
        normal.Y > .75f ? normal : Vector3.Normalize(normal with { Y = .3f * normal.Y });

    /// <summary>Adds a separate bumper: a rounded bar over the piece of skin, with its ends bent back to the car.</summary>
    private static void AddBar(BodyBuilder body, Patch patch, Outline outline, OutlinePlan plan)
    {
        const float step = .035f, bend = .10f;
        const int across = 14;
        float from = MathF.Max(outline.Min.X, 0), to = outline.Max.X - .002f;
        var steps = (int)MathF.Ceiling((to - from) / step);
        var sections = new List<Vector3[]>();
        for (var i = 0; i <= steps; i++)
        {
            // Denser where it bends.
            var share = i / (float)steps;
            var place = from + (to - from) * share * (2 - share);
            if (outline.Span(place, upright: true) is not var (low, high)) continue;
            var left = MathF.Min((to - place) / bend, 1);
            var size = plan.Out * MathF.Sqrt(left * (2 - left));
            var section = new Vector3[across + 1];
            for (var k = 0; k <= across; k++)
            {
                // Denser towards both edges, where the bar turns back to the skin.
                var side = MathF.Sin((k / (float)across - .5f) * MathF.PI);
                var point = patch.At(new(place, (low + high) / 2 + side * ((high - low) / 2 - .002f)));
                section[k] = point.Position + RecessAxis(point.Normal) * (size * MathF.Sqrt(1 - side * side * side * side) - .003f);
            }
            sections.Add(section);
        }
        var front = plan.View != View.Rear;
        var (part, finish) = (front ? BodyPart.FrontBumper : BodyPart.RearBumper, plan.Mat ?? Finish.Second);
        Loft.Add(body.Half(part, finish), [.. sections], finish, open: true, facing: front ? Vector3.UnitZ : -Vector3.UnitZ);
    }

    private static void CutPanels(BodyBuilder body)
    {
        foreach (var (name, panel) in body.Car.Panels)
        {
            var part = PanelParts[name];
            var patch = body.Cut(panel.View ?? View.Side, Shape(body, panel),
                f => f.Part == BodyPart.Shell && f.Finish != Finish.Glass);
            foreach (var face in patch.Faces) body.Skin.Faces.Add(face with { Part = part });
            new CutEdge(body, patch).AddGap(part);
        }

        var roof = body.Cut(View.Cabin, Glazing.Roof(body),
            f => f.IsCabin && f.Part == BodyPart.Shell && f.Finish != Finish.Glass);
        foreach (var face in roof.Faces) body.Skin.Faces.Add(face with { Part = BodyPart.Top });
    }

    /// <summary>Returns the part that an opening belongs to, which is the panel around its centre.</summary>
    private static BodyPart PartAt(BodyBuilder body, Patch patch)
    {
        var middle = new SkinPoint();
        foreach (var face in patch.Faces)
        {
            var point = body.Skin.Points[face.A];
            middle.Position += point.Position / patch.Faces.Count;
            middle.Normal += point.Normal;
            middle.Round += point.Round / patch.Faces.Count;
        }
        middle.Normal = Vector3.Normalize(middle.Normal);
        foreach (var (name, panel) in body.Car.Panels)
        {
            var view = panel.View ?? View.Side;
            if (body.View.Shows(view, middle.Position, middle.Normal, middle.Round, patch.Faces[0].IsCabin) &&
                Shape(body, panel).Contains(body.View.Flatten(view, middle)))
                return PanelParts[name];
        }
        return BodyPart.Shell;
    }
}
