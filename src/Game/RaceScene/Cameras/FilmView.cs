using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>Where a camera stands and what it looks at, in the world.</summary>
/// <param name="FieldOfView">Vertical, in degrees.</param>
/// <param name="Center">Point of the picture that the camera looks at, as shares of its size from the lower left.</param>
internal readonly record struct FilmView(Vector3 From, Vector3 Aim, float FieldOfView, Vector2 Center)
{
    private const float Wall = 6.9f, NearestAim = 5;

    public FilmView(float x, float y, float z, float aimX, float aimY, float aimZ, float fieldOfView, float centerX = .5f, float centerY = .5f)
        : this(new(x, y, z), new(aimX, aimY, aimZ), fieldOfView, new(centerX, centerY)) { }

    /// <summary>Converts a camera's state; the aim is as far away as the subject.</summary>
    public static FilmView Of(in CameraState seen, Vector3 subject)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, seen.Rotation);
        var distance = MathF.Max(Vector3.Dot(subject - seen.Position, ahead), NearestAim);
        return new(seen.Position, seen.Position + ahead * distance, seen.Lens.FieldOfView, seen.Lens.Center);
    }

    /// <summary>Seen from above, the strip runs to the right of the picture.</summary>
    public Quaternion Rotation
    {
        get
        {
            var direction = Aim - From;
            return Vantra.Rotation.Look(direction, MathF.Abs(direction.X) + MathF.Abs(direction.Z) < .01f ? Vector3.UnitZ : null);
        }
    }

    public FilmView Translate(float x) => this with { From = From + x * Vector3.UnitX, Aim = Aim + x * Vector3.UnitX };

    public static FilmView Blend(in FilmView from, in FilmView to, float share) => new(
        Vector3.Lerp(from.From, to.From, share), Vector3.Lerp(from.Aim, to.Aim, share),
        Maths.Lerp(from.FieldOfView, to.FieldOfView, share), Vector2.Lerp(from.Center, to.Center, share));

    /// <summary>Blends along an arc round a car instead of through it, and never through the wall.</summary>
    public static FilmView BlendRound(in FilmView from, in FilmView to, float share, Vector3 car)
    {
        var straight = Blend(from, to, share);
        var (a, b) = (from.From - car, to.From - car);
        var (first, last) = (MathF.Atan2(a.Z, a.X), MathF.Atan2(b.Z, b.X));
        var turn = MathF.IEEERemainder(last - first, MathF.Tau);
        if (turn < 0 && MathF.Abs(turn) > 2.8f) turn += MathF.Tau; // round the outer side, not between the cars
        var distance = Maths.Lerp(new Vector2(a.X, a.Z).Length(), new Vector2(b.X, b.Z).Length(), share);
        var (sin, cos) = MathF.SinCos(first + turn * share);
        var place = car + new Vector3(cos * distance, 0, sin * distance);
        // The aim stays on the car for the first half of the way.
        return straight with { From = new(place.X, straight.From.Y, MathF.Min(place.Z, Wall)), Aim = Vector3.Lerp(from.Aim, to.Aim, Maths.SmoothStep(0, 1, share * 2 - 1)) };
    }

    /// <summary>Eases in and out: starts and ends at rest.</summary>
    public static float Ease(float share)
    {
        var t = Math.Clamp(share, 0, 1);
        return t * t * t * (t * (6 * t - 15) + 10);
    }
}
