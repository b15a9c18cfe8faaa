using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>How the garage's camera shows a car, whatever the car's size: angles in degrees, lengths in metres.</summary>
/// <param name="FromNose">Round the car: 0 looks at its nose, 90 at the side with the nose to the left, below 0 at the other side.</param>
/// <param name="Up">Above the horizontal.</param>
/// <param name="FieldOfView">Upright.</param>
public sealed record GarageView(float FromNose, float Up, float Distance, float FieldOfView)
{
    /// <summary>Of the car that the aims were chosen with. What sits at an end moves with the length of another one.</summary>
    private const float UsualLength = 4.6f;

    /// <summary>The point that is looked at: above the ground, and ahead of the middle of the body.</summary>
    public float AimUp { get; init; } = .62f;
    public float AimAhead { get; init; }

    /// <summary>Where that point stands on a screen of 1920×1080, from the upper left.</summary>
    public float ScreenX { get; init; } = 960;
    public float ScreenY { get; init; } = 540;

    /// <summary>Where depth of field begins and is full; none keeps all of it sharp.</summary>
    public (float Start, float Stop)? Soft { get; init; }

    /// <summary>Round the car, as <see cref="GarageCameraMover"/> counts.</summary>
    /// <param name="heading">Degrees by which the car is turned; 0 has its nose along z, 90 along x as on the strip.</param>
    public float AzimuthFor(float heading) => 90 - FromNose + heading;

    /// <summary>The optical centre as a share of the picture, from the lower left.</summary>
    public Vector2 Center => new(ScreenX / 1920, 1 - ScreenY / 1080);

    /// <param name="body">Of the car as it stands in the world.</param>
    /// <inheritdoc cref="AzimuthFor"/>
    public Vector3 AimAt(Box body, float heading) => (body.Center + Ahead(heading) * AimAhead * Longer(body, heading)) with { Y = AimUp };

    /// <summary>From a longer car the eye keeps off, or the panels beside it would cover its ends.</summary>
    /// <inheritdoc cref="AimAt"/>
    public float DistanceFrom(Box body, float heading) => Distance * MathF.Max(1, Longer(body, heading));

    private static Vector3 Ahead(float heading) => Vector3.Transform(Vector3.UnitZ, Rotation.About(Vector3.UnitY, heading));
    private static float Longer(Box body, float heading) => Vector3.Dot(Vector3.Abs(Ahead(heading)), body.Size) / UsualLength;
}
