using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Builds rims: a lip, a deep barrel, and spokes or a disc between hub and lip.</summary>
internal static class RimModeler
{
    private const int Round = 44;

    public static ModelMesh Build(RimPlan plan, float width, float radius, float concave)
    {
        var mesh = new ModelMesh();
        var finish = plan.Dark ? Finish.RimDark : Finish.Rim;
        var rim = new Shape(mesh, finish, width - .010f, radius - Math.Max(plan.Lip, .012f), concave);

        // Lip, then the barrel's inside down to the back.
        Loft.Turn(mesh, Vector3.Zero, Vector3.UnitX,
        [
            new(width - .018f, radius - .002f), new(width - .008f, radius), new(width - .004f, radius - .004f),
            new(rim.Face, radius - .009f), new(rim.Face - .012f, rim.End), new(rim.Face - .05f, rim.End - .006f),
        ], finish, Round, inward: true);
        Loft.Turn(mesh, Vector3.Zero, Vector3.UnitX,
            [new(rim.Face - .05f, rim.End - .006f), new(.2f * width, radius - .02f)], Finish.RimDark, Round, inward: true);

        switch (plan.Style)
        {
            case "dish" or "aero":
                rim.AddDisc(plan.N, plan.Width, holes: plan.Style == "dish");
                break;
            default:
                for (var i = 0; i < plan.N; i++) AddSpoke(rim, plan, i * MathF.Tau / plan.N);
                break;
        }
        rim.AddHub(plan.Style is "classic" or "five" ? .062f : .05f);
        rim.AddSpokeBlur();
        return mesh;
    }

    private static void AddSpoke(Shape rim, RimPlan plan, float angle)
    {
        var sector = MathF.PI / plan.N;
        var w = plan.Width;
        switch (plan.Style)
        {
            case "split":
                rim.AddSpoke(angle + .10f * sector, angle + plan.Split * .55f * sector, w * .62f, w * .5f);
                rim.AddSpoke(angle - .10f * sector, angle - plan.Split * .55f * sector, w * .62f, w * .5f);
                break;
            case "y":
                rim.AddSpoke(angle, angle, w * .9f, w * .8f, to: .5f);
                rim.AddSpoke(angle, angle + .62f * sector, w * .6f, w * .5f, from: .42f);
                rim.AddSpoke(angle, angle - .62f * sector, w * .6f, w * .5f, from: .42f);
                break;
            case "mesh":
                rim.AddSpoke(angle, angle + sector, w * .42f, w * .36f);
                rim.AddSpoke(angle, angle - sector, w * .42f, w * .36f);
                break;
            case "turbine":
                rim.AddSpoke(angle, angle + plan.Twist, w * .55f, w, bend: true);
                break;
            default:
                rim.AddSpoke(angle, angle, w, w * .82f);
                break;
        }
    }

    /// <summary>The face of the rim: a plane that sinks towards the hub.</summary>
    private sealed class Shape(ModelMesh mesh, Finish finish, float face, float end, float concave)
    {
        private const float Hub = .045f, Thick = .028f;

        public float Face => face;
        public float End => end;

        private float Plane(float r)
        {
            var inward = 1 - (r - Hub) / (end - Hub);
            return face - .008f - concave * inward * (2 - inward);
        }

        /// <summary>Adds a bevelled strip with an angle and a width at either end; it covers the given part of the way from hub to lip.</summary>
        public void AddSpoke(float fromAngle, float toAngle, float fromWidth, float toWidth, float from = 0, float to = 1,
            bool bend = false)
        {
            const int steps = 5;
            var sections = new Vector3[steps + 1][];
            for (var i = 0; i <= steps; i++)
            {
                var share = i / (float)steps;
                var r = Hub + (end + .004f - Hub) * (from + (to - from) * share);
                var angle = fromAngle + (toAngle - fromAngle) * (bend ? share * share : share);
                var (sin, cos) = MathF.SinCos(angle);
                Vector3 outward = new(0, cos, sin), side = new(0, -sin, cos);
                var half = (fromWidth + (toWidth - fromWidth) * share) / 2;
                var x = Plane(r);
                sections[i] =
                [
                    At(x - Thick, half * .7f), At(x - .007f, half), At(x, half * .68f),
                    At(x, -half * .68f), At(x - .007f, -half), At(x - Thick, -half * .7f),
                ];

                Vector3 At(float across, float sideways) => Vector3.UnitX * across + outward * r + side * sideways;
            }
            Loft.Add(mesh, sections, finish);
        }

        public void AddHub(float radius)
        {
            var x = Plane(Hub);
            Loft.Turn(mesh, Vector3.Zero, Vector3.UnitX,
                [new(x - Thick, radius + .004f), new(x - .004f, radius + .002f), new(x + .002f, radius - .006f), new(x + .002f, .030f)],
                finish, 24);
            Loft.Turn(mesh, Vector3.Zero, Vector3.UnitX,
                [new(x + .002f, .030f), new(x + .009f, .027f), new(x + .011f, .018f), new(x + .011f, .0005f)], Finish.Chrome, 20);
            for (var i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 5);
                Loft.Turn(mesh, new Vector3(0, cos, sin) * (radius - .014f), Vector3.UnitX,
                    [new(x, .0065f), new(x + .007f, .0055f), new(x + .007f, .0005f)], Finish.RimDark, 6);
            }
        }

        /// <summary>Adds the blur of turning spokes as a surface just in front of them, from hub to lip.</summary>
        public void AddSpokeBlur()
        {
            const int steps = 2;
            var profile = Enumerable.Range(0, steps + 1).Select(i => Hub + (end - Hub) * i / steps).Select(r => new Vector2(Plane(r) + .004f, r));
            Loft.Turn(mesh, Vector3.Zero, Vector3.UnitX, [.. profile], Finish.Whirl, 28, facing: Vector3.UnitX);
        }

        /// <summary>
        /// Adds a closed disc with one opening per sector: a slot near the lip, or a round hole half way. Every sector is a ring between
        /// its own border and the opening.
        /// </summary>
        public void AddDisc(int count, float size, bool holes)
        {
            float sector = MathF.Tau / count, middle = holes ? .62f * end : end - .5f * size - .022f;
            var border = Border(Hub, end + .004f, sector / 2);
            var flat = border.Select(p => new Vector2(p.X - middle, p.Y * middle)).ToArray();
            Vector2 half = holes ? new(size * .5f) : new(size * .42f, MathF.Min(size, .36f * sector * middle));
            // Points of the opening lie in the directions of the border's: a rounded rectangle, or a circle.
            var power = holes ? 2f : 4f;
            var opening = flat.Select(p =>
            {
                var q = Vector2.Abs(p / half);
                var place = p * MathF.Pow(MathF.Pow(q.X, power) + MathF.Pow(q.Y, power), -1 / power);
                return new Vector2(middle + place.X, place.Y / middle);
            }).ToArray();

            for (var i = 0; i < count; i++)
            {
                var turn = i * sector;
                var edge = opening.Select(p => At(p, turn, 0)).ToArray();
                Loft.Add(mesh, [[.. border.Select(p => At(p, turn, 0))], edge], finish, facing: Vector3.UnitX);
                Loft.Add(mesh, [edge, [.. opening.Select(p => At(p, turn, Thick * .6f))]], finish, inward: true);
            }

            Vector3 At(Vector2 polar, float turn, float depth)
            {
                var (sin, cos) = MathF.SinCos(polar.Y + turn);
                return new Vector3(Plane(polar.X) - depth, polar.X * cos, polar.X * sin);
            }
        }

        /// <summary>Returns the border of a sector as [radius, angle], corners included.</summary>
        private static List<Vector2> Border(float from, float to, float half)
        {
            const int steps = 6;
            Vector2[] corners = [new(from, -half), new(to, -half), new(to, half), new(from, half)];
            var border = new List<Vector2>();
            for (var side = 0; side < corners.Length; side++)
                for (var i = 0; i < steps; i++)
                    border.Add(Vector2.Lerp(corners[side], corners[(side + 1) % corners.Length], i / (float)steps));
            return border;
        }
    }
}
