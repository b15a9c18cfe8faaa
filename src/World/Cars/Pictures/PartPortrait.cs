using System.Numerics;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using SkiaSharp;
using Vantra;

namespace QVX.Presentation;

/// <summary>Photographs what a car can be given: kits on the car, rims alone, and a ball in each finish of paint.</summary>
internal sealed class PartPortrait : IDisposable
{
    /// <summary>Pixels of the photograph for one of the print, along each side.</summary>
    private const int Finer = 2;

    /// <summary>Nearer than the garage looks at the part: the tile is small.</summary>
    private const float Closer = .44f;

    /// <summary>Of rims: the hall is lit for cars, and metal mirrors its dark.</summary>
    private const float Exposure = 1.8f;

    private static readonly Color Ground = Color.Parse("#161C27"), NearlyWhite = new(.9f, .9f, .9f);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly Studio _studio = new();
    private readonly RenderTarget _tile = new("part", 404 * Finer, 232 * Finer, depthBits: 24, samples: 4);
    private readonly RenderTarget _swatch = new("swatch", 338 * Finer, 226 * Finer, depthBits: 24, samples: 4);

    /// <summary>Those of which a car is offered more than one.</summary>
    public static IEnumerable<(CarPart Part, CustomizationVariant Variant)> KitsOf(CarBalance car) =>
        from offer in CarCustomizer.GetPartsFilter(car.Customize)!
        where offer.Key != CarPart.All && offer.Value.Count > 1
        from variant in offer.Value
        select (offer.Key, variant);

    /// <summary>In the dealer's paint, as the garage looks at the part.</summary>
    public SKImage TakeKit(string asset, CarPart part, CustomizationVariant variant)
    {
        var car = CarBuilder.NewCar(asset, physics: true, sound: false, rpm: false).CustomPart(part, variant).Create();
        var (bounds, view) = (car.Geometry!.Bounds, GarageViews.Find($"{part}")!);
        _studio.Middle.Position = new(0, 0, -bounds.Center.Z);
        car.SetupToTransform(_studio.Middle, steerAngle: 0, prewarm: true, allowWheelRotation: true);
        car.Vyro!.UpdateWheels();
        try
        {
            // What sits at an end moves with the length of the car.
            var ahead = MathF.Abs(view.AimAhead) > 1 ? view.AimAhead * bounds.Size.Z / 4.6f : view.AimAhead;
            _studio.Shoot(_tile, default, -view.FromNose, view.Up, view.Distance, view.FieldOfView * Closer, view.AimUp, Ground, ahead);
            return Print(_tile);
        }
        finally
        {
            car.Destroy();
        }
    }

    public SKImage TakeRim(string template)
    {
        var rim = CarBuilder.LoadRimPrefab(template)!.Copy();
        _studio.Middle.Position = Vector3.Zero;
        Scenes.Active.Add(rim);
        _studio.Shoot(_tile, default, turn: 72, rise: 4, distance: 10, fieldOfView: 14, height: 0, (Ground * (1 / Exposure)).WithAlpha(1), ahead: -.18f); // its face lies beside its middle
        rim.DestroyNow();
        return Print(_tile, Exposure);
    }

    public SKImage TakeFinish(PaintFinishType finish)
    {
        var paint = CarPaintMaterialLibrary.Library.CreateMaterial(finish, NearlyWhite, pbr: true)!;
        // A weave of four millimetres shows on a small ball only, seen from near.
        var radius = finish == PaintFinishType.CARBON_GLOSS ? .04f : 1;
        paint.Values.Set("_PaintMap", new Texture2D(1, 1)); // nothing is drawn on it
        var ball = new SceneObject("ball") { new MeshRenderer { Mesh = Ball(radius), Material = paint } };
        Scenes.Active.Add(ball);
        ball.Transform.Position = Vector3.UnitY;
        ball.Transform.LocalScale = new(1 / radius);
        _studio.Middle.Position = Vector3.Zero;
        _studio.Shoot(_swatch, default, turn: 0, rise: 12, distance: 10, fieldOfView: 7.6f, height: 1, Ground);
        ball.DestroyNow();
        return Print(_swatch);
    }

    public void Dispose()
    {
        _studio.Dispose();
        _tile.DestroyNow();
        _swatch.DestroyNow();
    }

    private static Mesh Ball(float radius)
    {
        const int rings = 64, sectors = 128;
        var (places, uv, indices) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var ring = 0; ring <= rings; ring++)
        {
            for (var sector = 0; sector <= sectors; sector++)
            {
                var (high, flat) = MathF.SinCos(MathF.PI * ring / rings - MathF.PI / 2);
                var (across, along) = MathF.SinCos(2 * MathF.PI * sector / sectors);
                places.Add(new(across * flat, high, along * flat));
                uv.Add(new(2f * sector / sectors, (float)ring / rings));
                if (ring == rings || sector == sectors) continue;
                var corner = ring * (sectors + 1) + sector;
                indices.AddRange([corner, corner + 1, corner + sectors + 1, corner + 1, corner + sectors + 2, corner + sectors + 1]);
            }
        }
        var mesh = new Mesh("ball") { Positions = [.. places.Select(place => place * radius)], Normals = [.. places], Uv0 = [.. uv], Tangents = new Vector4[places.Count] };
        mesh.SetIndices([.. indices]);
        mesh.FitBounds();
        return mesh;
    }

    private static SKImage Print(RenderTarget target, float exposure = 1)
    {
        var photograph = new Texture2D(1, 1);
        photograph.Read(target);
        using var image = photograph.ToImage();
        var (width, height) = (target.Width / Finer, target.Height / Finer);
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var light = new SKPaint { ColorFilter = SKColorFilter.CreateColorMatrix([exposure, 0, 0, 0, 0, 0, exposure, 0, 0, 0, 0, 0, exposure, 0, 0, 0, 0, 0, 1, 0]) };
        surface.Canvas.DrawImage(image, new SKRect(0, 0, width, height), Smooth, light);
        return surface.Snapshot();
    }
}
