using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Adds horizontal slats and vertical bars that follow the skin across an opening.</summary>
internal static class Slats
{
    private const float Step = .03f, Behind = .005f;

    public static void Add(BodyBuilder body, BodyPart part, Patch patch, Outline outline, OutlinePlan plan)
    {
        for (var i = 1; i <= plan.Slats; i++)
        {
            var level = outline.Min.Y + (outline.Max.Y - outline.Min.Y) * i / (plan.Slats + 1);
            if (outline.Span(level) is not var (from, to)) continue;
            if (plan.SlatTo is { } end) to = MathF.Min(to, end);
            if (outline.Min.X < 0) from = 0;
            Add(body, part, patch, plan, plan.SlatMat, new(from, level), new(to, level));
        }
        for (var i = 1; i <= plan.Bars; i++)
        {
            var place = outline.Min.X + (outline.Max.X - outline.Min.X) * i / (plan.Bars + 1);
            if (place < -1e-4f && outline.Min.X < 0) continue; // the other half
            if (outline.Span(place, upright: true) is not var (from, to)) continue;
            Add(body, part, patch, plan, plan.Frame ?? plan.SlatMat, new(place, from), new(place, to));
        }
    }

    private static void Add(BodyBuilder body, BodyPart part, Patch patch, OutlinePlan plan, Finish finish, Vector2 from, Vector2 to)
    {
        var steps = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(from, to) / Step));
        var sections = new Vector3[steps + 1][];
        var half = plan.SlatW / 2;
        for (var i = 0; i <= steps; i++)
        {
            var point = patch.At(Vector2.Lerp(from, to, i / (float)steps));
            var inward = CutOuts.RecessAxis(point.Normal);
            // Across the slat, within the skin: upwards for a horizontal one.
            var ahead = patch.At(Vector2.Lerp(from, to, Math.Min(i + 1, steps) / (float)steps)).Position;
            var behind = patch.At(Vector2.Lerp(from, to, Math.Max(i - 1, 0) / (float)steps)).Position;
            var side = Vector3.Normalize(Vector3.Cross(inward, ahead - behind)) * half;
            Vector3 face = point.Position - inward * Behind, back = face - inward * plan.SlatD;
            sections[i] = [face - side * .6f, face + side * .6f, face + side - inward * half, back + side, back - side, face - side - inward * half];
        }
        Loft.Add(body.Half(part, finish), sections, finish);
    }
}
