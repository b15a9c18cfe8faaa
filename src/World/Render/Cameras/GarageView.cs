using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>A view of the garage's camera, for cars of any size. Angles are in degrees, lengths in metres.</summary>
/// <param name="FromNose">Angle around the car: 0 looks at its nose, 90 at the side with the nose to the left, negative values at the other side.</param>
/// <param name="Up">Angle above the horizontal.</param>
/// <param name="FieldOfView">Vertical field of view.</param>
public sealed record GarageView(float FromNose, float Up, float Distance, float FieldOfView)
{
    /// <summary>Length of the car for which the aims were chosen. An aim at either end of the car moves with its length.</summary>
    private const float UsualLength = 4.6f;

    /// <summary>Height of the point that the camera looks at.</summary>
    public float AimUp { get; init; } = .62f;
    /// <summary>Distance of that point ahead of the centre of the body.</summary>
    public float AimAhead { get; init; }

    /// <summary>Position of that point on a screen of 1920×1080, from the upper left.</summary>
    public float ScreenX { get; init; } = 960;
    public float ScreenY { get; init; } = 540;

    /// <summary>Distances at which depth of field starts and is full; null keeps everything sharp.</summary>
    public (float Start, float Stop)? DepthOfField { get; init; }

    /// <summary>Returns the azimuth for <see cref="GarageCameraMover"/>.</summary>
    /// <param name="heading">Degrees by which the car is turned; 0 has its nose along z, 90 along x as on the strip.</param>
    public float AzimuthFor(float heading) => 90 - FromNose + heading;

    /// <summary>The optical centre as a share of the picture, from the lower left.</summary>
    public Vector2 Center => new(ScreenX / 1920, 1 - ScreenY / 1080);

    /// <param name="body">World bounds of the car.</param>
    /// <inheritdoc cref="AzimuthFor"/>
    public Vector3 AimAt(Box body, float heading) => (body.Center + Ahead(heading) * AimAhead * RelativeLength(body, heading)) with { Y = AimUp };

    /// <summary>Returns the camera's distance. It is larger for a longer car; otherwise the panels beside it would cover its ends.</summary>
    /// <inheritdoc cref="AimAt"/>
    public float DistanceFrom(Box body, float heading) => Distance * MathF.Max(1, RelativeLength(body, heading));

    private static Vector3 Ahead(float heading) => Vector3.Transform(Vector3.UnitZ, Rotation.About(Vector3.UnitY, heading));
    private static float RelativeLength(Box body, float heading) => Vector3.Dot(Vector3.Abs(Ahead(heading)), body.Size) / UsualLength;
}
