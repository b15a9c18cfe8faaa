using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Cuts the openings over the wheels and puts a black housing behind each.</summary>
internal static class WheelArches
{
    /// <summary>Depth of the painted lip inside the edge, in metres.</summary>
    private const float Lip = .018f;

    public static void Cut(BodyBuilder body, WheelPlacing wheels)
    {
        Cut(body, body.Form.Front, wheels.FrontInner);
        Cut(body, body.Form.Rear, wheels.RearInner);
    }

    private static void Cut(BodyBuilder body, BodyForm.WheelArch arch, float tyreInnerFace)
    {
        var outline = new Outline(Shape(arch));
        // A low hood lies below the top of the arch; only flank and floor may be cut.
        var patch = body.Cut(View.Through, outline, f => !f.IsCabin && Side(body.Skin, f) > .2f);
        var back = tyreInnerFace - .05f;

        // Only the flank has a lip; the cut through the floor is hidden behind the wheel.
        patch.Border.RemoveAll(e => body.Skin.Points[e.A].Normal.X < .2f || body.Skin.Points[e.B].Normal.X < .2f);
        var edge = new CutEdge(body, patch);
        edge.AddWalls(BodyPart.Shell, Finish.Paint, p => p.Position - Vector3.UnitX * Lip);

        var mesh = body.Half(BodyPart.Shell, Finish.Underbody);
        var points = outline.Points;
        var hub = new Vector2((float)arch.Z, (float)arch.HubHeight);
        var middle = mesh.Add(new(back, hub.Y, hub.X), Vector3.UnitX, Finish.Underbody);
        for (var i = 0; i < points.Length; i++)
        {
            Vector2 a = points[i], b = points[(i + 1) % points.Length];
            int inA = mesh.Add(Deep(a), Vector3.UnitX, Finish.Underbody), inB = mesh.Add(Deep(b), Vector3.UnitX, Finish.Underbody);
            mesh.AddTriangle(middle, inB, inA);
        }
        foreach (var (a, b, _) in patch.Border)
        {
            SkinPoint from = body.Skin.Points[a], to = body.Skin.Points[b];
            Vector3 fromLip = from.Position - Vector3.UnitX * Lip, toLip = to.Position - Vector3.UnitX * Lip;
            var normal = Vector3.Normalize(Vector3.Cross(toLip - fromLip, -Vector3.UnitX));
            int first = mesh.Add(fromLip, normal, Finish.Underbody), second = mesh.Add(toLip, normal, Finish.Underbody);
            int third = mesh.Add(Deep(new(from.Position.Z, from.Position.Y)), normal, Finish.Underbody);
            int fourth = mesh.Add(Deep(new(to.Position.Z, to.Position.Y)), normal, Finish.Underbody);
            mesh.AddTriangle(first, second, third);
            mesh.AddTriangle(second, fourth, third);
        }

        // The housing must not come out of a low hood, nor hang below the floor.
        Vector3 Deep(Vector2 p) =>
            new(back, Math.Clamp(p.Y, (float)body.Form.Sill(p.X) + .01f, (float)body.Form.Hood(p.X) - .06f), p.X);
    }

    /// <summary>Returns how much a face points outwards or down.</summary>
    private static float Side(Skin skin, in SkinFace face)
    {
        var normal = Vector3.Normalize(skin.Points[face.A].Normal + skin.Points[face.B].Normal + skin.Points[face.C].Normal);
        return Math.Max(normal.X, -normal.Y);
    }

    /// <summary>Returns the outline of the opening: a circle above the hub, a little narrower below it.</summary>
    private static List<Vector2> Shape(BodyForm.WheelArch arch)
    {
        const int steps = 28;
        var points = new List<Vector2>();
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = Math.SinCos(Math.PI * i / steps);
            points.Add(new((float)(arch.Z + arch.Radius * cos), (float)(arch.HubHeight + arch.Radius * sin)));
        }
        var foot = (float)(arch.HubHeight - arch.Radius);
        points.Add(new((float)(arch.Z - .86 * arch.Radius), foot));
        points.Add(new((float)(arch.Z + .86 * arch.Radius), foot));
        return points;
    }
}

/// <summary>Positions of the tyres' inner faces, which follow from the wings above them.</summary>
internal readonly record struct WheelPlacing(float FrontInner, float RearInner)
{
    public static WheelPlacing On(Blueprint car, BodyForm form) => new(
        Inner(form, form.Front, car.Wheels.FrontTyre, car.Wheels.InsetF),
        Inner(form, form.Rear, car.Wheels.RearTyre, car.Wheels.InsetR));

    private static float Inner(BodyForm form, BodyForm.WheelArch arch, Tyre tyre, float inset)
    {
        var wing = double.MaxValue;
        foreach (var step in (ReadOnlySpan<double>)[-.72, 0, .72])
            wing = Math.Min(wing, form.BodyWidth(1.12 * arch.TyreRadius, arch.Z + step * arch.TyreRadius));
        return (float)wing - inset - tyre.Width;
    }
}
