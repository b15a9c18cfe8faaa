using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Spoilers, splitter, skirts and diffuser.</summary>
internal static class AeroPieces
{
    public static void Add(BodyBuilder body)
    {
        var car = body.Car;
        if (car.Spoiler is { Type: "wing" } wing) AddWing(body, wing);
        else if (car.Spoiler is { } edge) AddEdge(body, edge);
        if (car.Splitter is { } splitter) AddSplitter(body, splitter);
        if (car.Skirt is { } skirt) AddSkirt(body, skirt);
        if (car.Diffuser is { } diffuser) AddDiffuser(body, diffuser);
    }

    /// <summary>Adds a wedge that leaves the skin at z, ends in a blade, and returns to the skin below it.</summary>
    private static void AddEdge(BodyBuilder body, SpoilerPlan plan)
    {
        const int steps = 14;
        float thick = plan.Th ?? .03f, bow = plan.Bow ?? .10f;
        var sections = new Vector3[steps + 1][];
        for (var i = 0; i <= steps; i++)
        {
            var share = i / (float)steps;
            // Denser towards the end, where the blade runs out into the skin.
            var across = MathF.Sin(share * MathF.PI / 2);
            var x = plan.Half * across;
            var size = MathF.Sqrt(MathF.Max(1 - MathF.Pow(across, 6), 0));
            var z = plan.Z + bow * across * across;
            var start = Over(body, x, z);
            var tip = new Vector3(x, start.Y + plan.Rise * size - .002f, z - plan.Len * (.35f + .65f * size));
            var skinAtTip = Behind(body, x, tip.Y - thick - plan.Under * size) ?? tip;
            // Where the skin already reaches as far, the blade lies on it.
            if (size < .05f) tip = Over(body, x, tip.Z);
            var under = tip - Vector3.UnitY * thick * MathF.Max(size, .1f);
            var foot = skinAtTip with { Z = MathF.Max(skinAtTip.Z, tip.Z) + .004f };
            var middle = Vector3.Lerp(start, tip, .5f) - Vector3.UnitY * .15f * plan.Rise;
            sections[i] = [start - Vector3.UnitY * .002f, middle, tip, under, foot, start - Vector3.UnitY * .04f];
        }
        Loft.Add(body.Half(BodyPart.Spoiler, plan.Mat), sections, plan.Mat, map: body.Map.ReserveCell());
    }

    private static void AddWing(BodyBuilder body, SpoilerPlan plan)
    {
        const int steps = 10;
        float thick = plan.Th ?? .022f, bow = plan.Bow ?? .02f;
        var (sin, cos) = MathF.SinCos(plan.Angle * MathF.PI / 180);
        // [share of the chord from the leading edge, share of the thickness]
        ReadOnlySpan<(float Along, float Up)> profile =
        [
            (0, 0), (.04f, .42f), (.16f, .62f), (.40f, .58f), (.70f, .30f), (1, .06f),
            (1, -.06f), (.70f, -.16f), (.40f, -.34f), (.16f, -.40f), (.04f, -.30f),
        ];
        var sections = new Vector3[steps + 1][];
        for (var i = 0; i <= steps; i++)
        {
            var across = i / (float)steps;
            var centre = new Vector3(plan.Half * across, plan.Y - bow * across * across, plan.Z);
            sections[i] = new Vector3[profile.Length];
            for (var k = 0; k < profile.Length; k++) sections[i][k] = centre + Turned(profile[k].Along, profile[k].Up);
        }
        Loft.Add(body.Half(BodyPart.Spoiler, plan.Mat), sections, plan.Mat, map: body.Map.ReserveCell());
        Loft.AddCap(body.Half(BodyPart.Spoiler, plan.Mat), sections[^1], sections[0][0], plan.Mat);

        if (plan.Plate > 0) AddPlate(body, plan, plan.Y - bow, Turned);
        AddStand(body, plan, plan.Y - bow * MathF.Pow(plan.Stand / plan.Half, 2), Turned);

        Vector3 Turned(float along, float up)
        {
            // The trailing edge stands higher.
            float back = (along - .5f) * plan.Chord, height = up * thick;
            return new Vector3(0, height * cos + back * sin, -back * cos + height * sin);
        }
    }

    private static void AddPlate(BodyBuilder body, SpoilerPlan plan, float y, Func<float, float, Vector3> turned)
    {
        const float thick = .008f;
        var centre = new Vector3(plan.Half, y, plan.Z);
        Vector3 front = centre + turned(-.08f, 0), back = centre + turned(1.04f, 0);
        float above = .32f * plan.Plate, below = .68f * plan.Plate;
        Vector3[] inner =
        [
            front + new Vector3(0, above * .5f, 0), front + new Vector3(0, above, -.05f), back + new Vector3(0, above, 0),
            back - new Vector3(0, below * .8f, 0), back - new Vector3(0, below, -.03f), front - new Vector3(0, below * .55f, 0),
        ];
        Loft.Add(body.Half(BodyPart.Spoiler, plan.Mat), [inner, [.. inner.Select(p => p + Vector3.UnitX * thick)]], plan.Mat,
            caps: true, map: body.Map.ReserveCell());
    }

    private static void AddStand(BodyBuilder body, SpoilerPlan plan, float y, Func<float, float, Vector3> turned)
    {
        const float thick = .014f;
        var head = new Vector3(plan.Stand, y, plan.Z);
        Vector3 headFront = head + turned(.18f, -.2f), headBack = head + turned(.72f, -.1f);
        // Stands lean forward onto the deck.
        var length = Vector3.Distance(headFront, headBack);
        var footZ = MathF.Max(plan.Z + .04f, (float)body.Form.TailEnd + .06f + length);
        Vector3 footFront, footBack;
        do
        {
            (footFront, footBack) = (Over(body, plan.Stand, footZ + .02f), Over(body, plan.Stand, footZ - length - .01f));
            footZ += .02f;
        }
        while (footFront.Y - footBack.Y > .5f * length && footZ < plan.Z + .4f); // on a hatch: up to the roof, not on the glass
        footFront.Y -= .015f;
        footBack.Y -= .015f;
        var sections = new Vector3[5][];
        for (var i = 0; i < sections.Length; i++)
        {
            var share = i / 4f;
            var ease = share * share * (3 - 2 * share);
            Vector3 front = Vector3.Lerp(footFront, headFront, share), back = Vector3.Lerp(footBack, headBack, share);
            front.Z = footFront.Z + (headFront.Z - footFront.Z) * ease;
            back.Z = footBack.Z + (headBack.Z - footBack.Z) * ease;
            Vector3 side = Vector3.UnitX * thick / 2, inset = (back - front) * .14f;
            sections[i] = [front, front + inset + side, back - inset + side, back, back - inset - side, front + inset - side];
        }
        Loft.Add(body.Half(BodyPart.Spoiler, plan.StandMat), sections, plan.StandMat, map: body.Map.ReserveCell());
    }

    /// <summary>Adds a blade along the body's outline under the nose, from wheel to wheel.</summary>
    private static void AddSplitter(BodyBuilder body, SplitterPlan plan)
    {
        const int steps = 24;
        var form = body.Form;
        var end = (float)(form.Front.Z + form.Front.Radius + .03);
        var pivot = new Vector3(0, (float)form.Sill(form.Front.Z + .4) + .035f, end - .02f);
        var outline = new List<(Vector3 Skin, Vector3 Outward)>();
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i / (float)steps * MathF.PI / 2);
            var direction = new Vector3(sin, 0, cos);
            if (form.RaycastFromInside(pivot, direction) is var skin && skin.Z >= end)
                outline.Add((skin, Vector3.Normalize(form.NormalAt(skin) with { Y = 0 })));
        }
        var sections = new List<Vector3[]>();
        foreach (var (skin, outward) in outline)
        {
            // The blade tapers off into the bumper.
            var left = 1 - (float)Smooth.Step(.7, 1, sections.Count / (outline.Count - 1.0));
            Vector3 edge = skin with { Y = plan.Y } + outward * (plan.Out * left - .02f * (1 - left)), root = skin with { Y = plan.Y } - outward * .10f;
            sections.Add([root, edge - outward * .004f, edge + Vector3.UnitY * plan.Th / 2, edge + new Vector3(0, plan.Th, 0) - outward * .004f,
                root + new Vector3(0, Math.Max(plan.Th, pivot.Y - plan.Y), 0)]);
        }
        if (sections.Count < 2) return;
        Loft.Add(body.Half(BodyPart.FrontBumper, plan.Mat), [.. sections], plan.Mat, map: body.Map.ReserveCell());
        Loft.AddCap(body.Half(BodyPart.FrontBumper, plan.Mat), sections[^1], sections[0][0], plan.Mat);
    }

    private static void AddSkirt(BodyBuilder body, SkirtPlan plan)
    {
        const int steps = 16;
        var form = body.Form;
        double from = form.Front.Z - form.Front.Radius * .97, to = form.Rear.Z + form.Rear.Radius * .97;
        var sections = new Vector3[steps + 1][];
        for (var i = 0; i <= steps; i++)
        {
            var z = (float)Smooth.Mix(from, to, i / (double)steps);
            var bottom = (float)form.Sill(z) - plan.Drop;
            var top = bottom + plan.H + plan.Drop;
            var wall = (float)form.BodyWidth(top + .01f, z);
            var end = (float)(Smooth.Step(0, .08, i / (double)steps) * (1 - Smooth.Step(.92, 1, i / (double)steps)));
            var outer = wall + plan.Out * (.25f + .75f * end);
            sections[i] =
            [
                new(wall - .012f, top + .012f, z), new(outer - .35f * plan.Out, top - .004f, z), new(outer, top - .3f * plan.H, z),
                new(outer - .004f, bottom + .006f, z), new(outer - .016f, bottom, z), new(wall - .14f, bottom + .004f, z),
            ];
        }
        Loft.Add(body.Half(BodyPart.Skirt, plan.Mat), sections, plan.Mat, caps: true, map: body.Map.ReserveCell());
    }

    private static void AddDiffuser(BodyBuilder body, DiffuserPlan plan)
    {
        const float thick = .010f;
        for (var i = 0; i < plan.Fins; i++)
        {
            var x = plan.Fins == 1 ? 0 : plan.Half * (2f * i / (plan.Fins - 1) - 1);
            if (x < -1e-4f) continue;
            var skin = Behind(body, x, plan.Y + plan.H) ?? new Vector3(x, plan.Y, (float)body.Form.TailEnd);
            float back = skin.Z - plan.Out, front = back + plan.Len, low = plan.Y, high = plan.Y + plan.H;
            Vector3[] side =
            [
                new(x, low + .25f * plan.H, back), new(x, low, back + .05f), new(x, low + .02f, front), new(x, high, front), new(x, high, back + .012f),
            ];
            var half = Vector3.UnitX * thick / 2;
            var mesh = x < 1e-4f ? body.Whole(BodyPart.RearBumper, plan.Mat) : body.Half(BodyPart.RearBumper, plan.Mat);
            Loft.Add(mesh, [[.. side.Select(p => p - half)], [.. side.Select(p => p + half)]], plan.Mat, caps: true);
        }
    }

    private static Vector3 Over(BodyBuilder body, float x, float z) =>
        body.Form.Raycast(new(x, 2, z), -Vector3.UnitY, 1.8) ?? new(x, (float)body.Form.Shoulder(z), z);

    private static Vector3? Behind(BodyBuilder body, float x, float y) =>
        body.Form.Raycast(new(x, y, (float)body.Form.TailEnd - .5f), Vector3.UnitZ);
}
