using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Adds the lights inside a lamp: lenses in their reflectors, round tail lights, light bars.</summary>
internal static class LampElements
{
    public static void Add(BodyBuilder body, BodyPart part, Patch patch, ElementPlan[] elements, float depth, bool front)
    {
        foreach (var element in elements)
        {
            if (element.T == "bar") AddBar(body, part, patch, element, depth);
            else AddRound(body, part, patch, element, depth, front);
        }
    }

    private static void AddRound(BodyBuilder body, BodyPart part, Patch patch, ElementPlan plan, float depth, bool front)
    {
        var point = patch.At(plan.C);
        // Lamps point forwards or backwards, even on a wing that faces up.
        var axis = Vector3.Normalize(point.Normal + Vector3.UnitZ * (front ? 1.2f : -1.2f));
        var r = plan.R;
        var centre = point.Position - axis * (plan.D ?? .5f * depth);
        if (plan.T == "round")
        {
            Loft.Turn(body.Half(part, Finish.Chrome), centre, axis,
                [new(-.005f, r * 1.16f), new(.004f, r * 1.12f), new(.004f, r), new(-.01f, r * .97f)], Finish.Chrome, 20, inward: true); // its hole is deeper than its rim
            var glow = plan.Mat ?? Finish.Red;
            Loft.Turn(body.Half(part, glow), centre, axis,
                [new(-.008f, r), new(-.003f, r * .85f), new(.001f, r * .5f), new(.002f, .0005f)], glow, 20);
            body.Lamps(part).Add(new(glow, .7f * r, [(point.Position, axis)]));
            return;
        }
        Loft.Turn(body.Half(part, Finish.Chrome), centre, axis,
            [new(-.006f, r * 1.14f), new(.003f, r * 1.10f), new(.005f, r * 1.04f), new(.002f, r)], Finish.Chrome, 24);
        // The bowl, then the projector's dome in its middle.
        Loft.Turn(body.Half(part, Finish.Lamp), centre, axis,
            [new(.002f, r), new(-.008f, r * .85f), new(-.014f, r * .6f), new(-.015f, r * .5f)], Finish.Lamp, 24, inward: true);
        Loft.Turn(body.Half(part, Finish.Lens), centre, axis,
            [new(-.016f, r * .62f), new(-.006f, r * .58f), new(.001f, r * .42f), new(.005f, r * .2f), new(.006f, .0005f)],
            Finish.Lens, 20);
    }

    private static void AddBar(BodyBuilder body, BodyPart part, Patch patch, ElementPlan plan, float depth)
    {
        const float step = .025f;
        var points = new List<SkinPoint>();
        for (var i = 1; i < plan.Pts.Length; i++)
        {
            var steps = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(plan.Pts[i - 1], plan.Pts[i]) / step));
            for (var k = i == 1 ? 0 : 1; k <= steps; k++)
                points.Add(patch.At(Vector2.Lerp(plan.Pts[i - 1], plan.Pts[i], k / (float)steps)));
        }

        var finish = plan.Mat ?? Finish.White;
        var half = plan.W / 2;
        var sections = new Vector3[points.Count][];
        for (var i = 0; i < sections.Length; i++)
        {
            var direction = points[Math.Min(i + 1, sections.Length - 1)].Position - points[Math.Max(i - 1, 0)].Position;
            var normal = points[i].Normal;
            var side = Vector3.Normalize(Vector3.Cross(normal, direction));
            var centre = points[i].Position - normal * (plan.D ?? .45f * depth);
            var tall = MathF.Min(half, .006f);
            sections[i] =
            [
                centre - side * half - normal * tall, centre - side * half, centre - side * half * .6f + normal * tall * .6f,
                centre + side * half * .6f + normal * tall * .6f, centre + side * half, centre + side * half - normal * tall,
            ];
        }
        Loft.Add(body.Half(part, finish), sections, finish, caps: true);
        body.Lamps(part).Add(new(finish, MathF.Max(half, .012f), [.. points.Select(p => (p.Position, p.Normal))]));
    }
}
