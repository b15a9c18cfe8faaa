using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Adds what is bolted to the body: mirrors, handles, exhausts, number plates, scoops and fins.</summary>
internal static class BoltOnParts
{
    public static void Add(BodyBuilder body)
    {
        var car = body.Car;
        if (car.Mirrors is { } mirror) AddMirror(body, mirror);
        foreach (var handle in car.Handles.Values) AddHandle(body, handle, car.HandleMat);
        foreach (var exhaust in car.Exhausts.Values) AddExhaust(body, exhaust);
        foreach (var plate in car.Plates.Values) AddPlate(body, plate);
        foreach (var scoop in car.Scoops.Values) AddScoop(body, scoop);
        foreach (var fin in car.Fins.Values) AddFin(body, fin);
    }

    private static void AddMirror(BodyBuilder body, MirrorPlan plan)
    {
        var door = (float)body.Form.CabinWidth(plan.Y, plan.Z);
        var centre = new Vector3(door + plan.Out + plan.W, plan.Y + .35f * plan.H, plan.Z);
        var half = new Vector3(plan.W, plan.H, plan.D);

        // A rounded shell whose back is cut flat for the glass.
        const int around = 18, along = 9;
        var sections = new Vector3[along][];
        for (var i = 0; i < along; i++)
        {
            var angle = (i / (along - 1f) * .60f + .40f) * MathF.PI;
            var (sin, cos) = MathF.SinCos(angle);
            var size = MathF.Pow(MathF.Abs(sin), .7f);
            sections[i] = new Vector3[around];
            for (var k = 0; k < around; k++)
            {
                var (up, side) = MathF.SinCos(k * MathF.Tau / around);
                var corner = MathF.Pow(MathF.Pow(MathF.Abs(up), 3) + MathF.Pow(MathF.Abs(side), 3), -1 / 3f);
                // The outer end is lower than the inner one.
                var taper = 1 - .16f * side;
                sections[i][k] = centre + half * new Vector3(side * corner * size, up * corner * size * taper, -cos);
            }
        }
        Loft.Add(body.Half(BodyPart.Mirrors, plan.Mat), sections, plan.Mat, map: body.Map.ReserveCell());
        var glass = sections[0].Select(p => p + (centre - p) * .02f).ToArray();
        Loft.AddCap(body.Half(BodyPart.Mirrors, Finish.Black), sections[0], centre, Finish.Black);
        var pane = glass.Select(p => centre + (p - centre) * new Vector3(.86f, .84f, 1) - Vector3.UnitZ * .002f).ToArray();
        Loft.AddCap(body.Half(BodyPart.Mirrors, Finish.RimDark), pane, centre, Finish.RimDark); // chrome would glare in the colour of the rail

        var head = centre - new Vector3(.55f * plan.W, .6f * plan.H, 0);
        var foot = NearestSkin(body.Form, head) ?? new(door - .02f, plan.Y - .45f * plan.H, plan.Z + .01f);
        var thick = Vector3.Normalize(Vector3.Cross(Vector3.UnitZ, head - foot)) * .011f;
        var stalk = new Vector3[4][];
        for (var i = 0; i < stalk.Length; i++)
        {
            var p = Vector3.Lerp(foot, head, i / 3f);
            var deep = Vector3.UnitZ * (.034f - .006f * i);
            stalk[i] = [p + thick - deep * .7f, p + thick + deep * .7f, p + deep, p - thick + deep * .7f, p - thick - deep * .7f, p - deep];
        }
        Loft.Add(body.Half(BodyPart.Mirrors, Finish.Black), stalk, Finish.Black);
    }

    /// <summary>
    /// Returns a point just below the skin where the stalk of a mirror meets the car: on the door, or on low noses on the wing below the
    /// mirror.
    /// </summary>
    private static Vector3? NearestSkin(BodyForm form, Vector3 from)
    {
        Vector3? nearest = null;
        var shortest = float.MaxValue;
        for (var degrees = 0; degrees <= 75; degrees += 15)
        {
            var (down, inward) = MathF.SinCos(degrees * MathF.PI / 180);
            var direction = new Vector3(-inward, -down, 0);
            if (form.Raycast(from, direction, .6) is not { } skin || Vector3.Distance(from, skin) >= shortest) continue;
            shortest = Vector3.Distance(from, skin);
            nearest = skin + direction * .02f;
        }
        return nearest;
    }

    private static void AddHandle(BodyBuilder body, Vector2 place, Finish finish)
    {
        const float half = .095f;
        const int steps = 8;
        Vector3[][] blade = new Vector3[steps + 1][], cup = new Vector3[steps + 1][];
        for (var i = 0; i <= steps; i++)
        {
            var share = i / (float)steps * 2 - 1;
            var z = place.X + share * half;
            var skin = new Vector3((float)body.Form.BodyWidth(place.Y, z), place.Y, z);
            var normal = body.Form.NormalAt(skin);
            var up = Vector3.Normalize(Vector3.UnitY - normal * normal.Y);
            // The handle meets the door at both ends and leaves room for fingers in the middle.
            var gap = .016f * (1 - share * share * share * share) + .003f;
            var tall = .0105f * MathF.Sqrt(Math.Max(1 - MathF.Pow(share, 8), .04f));
            var p = skin + normal * gap;
            blade[i] = [p - up * tall - normal * .004f, p - up * tall * .6f + normal * .005f, p + up * tall * .6f + normal * .005f, p + up * tall - normal * .004f];
            var dark = .022f * MathF.Sqrt(Math.Max(1 - share * share, .01f));
            cup[i] = [skin + normal * .0012f - up * dark, skin + normal * .0012f + up * dark];
        }
        Loft.Add(body.Half(BodyPart.Doors, finish), blade, finish, caps: true, map: body.Map.ReserveCell());
        Loft.Add(body.Half(BodyPart.Doors, Finish.Matte), cup, Finish.Matte, open: true, facing: Vector3.UnitX);
    }

    private static void AddExhaust(BodyBuilder body, ExhaustPlan plan)
    {
        var from = new Vector3(plan.X, plan.Y, (float)body.Form.TailEnd - .5f);
        var skin = body.Form.Raycast(from, Vector3.UnitZ) ?? new Vector3(plan.X, plan.Y, (float)body.Form.TailEnd);
        var mesh = new ModelMesh();
        var r = plan.R;
        Loft.Turn(mesh, Vector3.Zero, -Vector3.UnitZ,
            [new(-.10f, r), new(.020f, r), new(.028f, r * .95f), new(.028f, r * .84f), new(.018f, r * .79f)], Finish.Chrome, 24);
        Loft.Turn(mesh, Vector3.Zero, -Vector3.UnitZ, [new(.020f, r * .80f), new(-.05f, r * .77f), new(-.05f, .0005f)],
            Finish.Underbody, 24, inward: true);
        mesh.Transform(p => skin + p * new Vector3(plan.Wide, 1, 1));
        body.Half(BodyPart.RearBumper, Finish.Chrome).Append(mesh);
        body.Locators(BodyPart.RearBumper).Add(new("vfx_nitro", skin - Vector3.UnitZ * .03f));
    }

    private static void AddPlate(BodyBuilder body, PlatePlan plan)
    {
        const float halfWidth = .26f, halfHeight = .055f, thick = .004f;
        var front = plan.At == "front";
        var direction = front ? -Vector3.UnitZ : Vector3.UnitZ;
        var start = (float)(front ? body.Form.NoseEnd + .3 : body.Form.TailEnd - .3);
        Vector3 At(float x, float y) => body.Form.Raycast(new(x, y, start), direction) ?? new(x, y, start + direction.Z * .3f);

        // The plate is flat: it has the slope of the skin, and touches it where the skin protrudes most.
        Vector3 low = At(0, plan.Y - halfHeight), high = At(0, plan.Y + halfHeight);
        var up = Vector3.Normalize(high - low);
        var normal = Vector3.Normalize(Vector3.Cross(up, Vector3.UnitX));
        if (normal.Z * direction.Z > 0) normal = -normal;
        var middle = (low + high) / 2;
        var stand = Math.Max(0, Vector3.Dot(At(0, plan.Y) - middle, normal)) + .006f + plan.Out;
        var centre = middle + normal * stand;

        var part = front ? BodyPart.FrontBumper : BodyPart.RearBumper;
        var frame = Half(lift: 0, border: .006f);
        Vector3[] back = [.. frame.Select(p => p - normal * (thick + .02f))];
        Loft.Add(body.Half(part, Finish.Black), [back, frame], Finish.Black);
        Loft.AddCap(body.Half(part, Finish.Black), frame, centre - normal, Finish.Black);

        // Half of the texture; the other half is added with the other side of the car. The outer edge is on the right for a viewer behind the car,
        // and on the left for one in front of it.
        var (face, outer) = (body.Half(part, Finish.Plate), front ? 0f : 1f);
        var first = face.VertexCount;
        foreach (var (place, uv) in Half(lift: .0015f, border: 0).Zip([new Vector2(.5f, 0), new(outer, 0), new(outer, 1), new(.5f, 1)]))
            face.Add(place, normal, Finish.Plate, uv);
        var (second, third) = front ? (1, 2) : (2, 1);
        face.AddTriangle(first, first + second, first + third);
        face.AddTriangle(first, first + second + 1, first + third + 1);

        Vector3[] Half(float lift, float border)
        {
            var middle = centre + normal * (thick / 2 + lift);
            Vector3 right = Vector3.UnitX * (halfWidth + border), top = up * (halfHeight + border);
            return [middle - top, middle + right - top, middle + right + top, middle + top];
        }
    }

    /// <summary>Adds a patch of skin that rises towards its open front.</summary>
    private static void AddScoop(BodyBuilder body, ScoopPlan plan)
    {
        const int along = 12, across = 12;
        var part = plan.C.Y > 0 && Math.Abs(plan.C.Y) < body.Car.FrontAxle + 1 && plan.C.Y > body.Car.Glass.Front.X - .2f
            ? BodyPart.Hood
            : BodyPart.Top;
        var sections = new Vector3[along + 1][];
        for (var i = 0; i <= along; i++)
        {
            var share = i / (float)along; // 0 at the mouth
            var z = plan.C.Y + plan.L * (.5f - share);
            var half = plan.W * (1 - plan.Taper * share);
            var height = plan.H * (float)(1 - Smooth.Step(.15, 1, share));
            sections[i] = new Vector3[across + 1];
            for (var k = 0; k <= across; k++)
            {
                var side = k / (float)across * 2 - 1;
                var x = plan.C.X + side * half;
                var skin = body.Form.Raycast(new(x, 2, z), -Vector3.UnitY) ?? new(x, .9f, z);
                // Steep sides, nearly flat above.
                var arch = 1 - MathF.Pow(MathF.Abs(side), 6);
                sections[i][k] = skin + Vector3.UnitY * (height * arch - (arch < .01f ? .004f : 0));
            }
        }
        var whole = body.Whole(part, plan.Mat);
        Loft.Add(whole, sections, plan.Mat, open: true, facing: Vector3.UnitY, map: body.Map.ReserveCell());

        // The mouth: dark, a little behind the lip.
        var lip = sections[0].Select(p => p - Vector3.UnitZ * .012f).ToArray();
        var foot = lip.Select(p => (body.Form.Raycast(p with { Y = 2 }, -Vector3.UnitY) ?? p) - Vector3.UnitY * .01f).ToArray();
        Loft.Add(body.Whole(part, Finish.Grille), [lip, foot], Finish.Grille, open: true, facing: Vector3.UnitZ);
        var inner = sections[0].Select((p, i) => Vector3.Lerp(p, foot[i], .12f)).ToArray();
        Loft.Add(whole, [sections[0], inner], plan.Mat, open: true, facing: Vector3.UnitZ, map: body.Map.ReserveCell());
    }

    private static void AddFin(BodyBuilder body, FinPlan plan)
    {
        var half = Vector3.UnitX * plan.T / 2;
        var right = plan.Poly.Select(p => new Vector3(plan.X, p.Y, p.X) + half).ToArray();
        var left = right.Select(p => p - 2 * half).ToArray();
        var mesh = plan.X == 0 ? body.Whole(BodyPart.Shell, plan.Mat) : body.Half(BodyPart.Shell, plan.Mat);
        Loft.Add(mesh, [left, right], plan.Mat, caps: true, map: body.Map.ReserveCell());
    }
}
