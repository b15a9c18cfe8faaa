using System.Numerics;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using SkiaSharp;
using Vantra;

namespace QVX.Presentation;

/// <summary>Renders pictures of what a car can be customised with: body kits on the car, rims alone, and a ball in each paint finish.</summary>
internal sealed class PartPictureRenderer : IDisposable
{
    /// <summary>Supersampling: rendered pixels per pixel of the picture, along each side.</summary>
    private const int Supersampling = 2;

    /// <summary>Field of view relative to the garage's view of the part; narrower, because the tile is small.</summary>
    private const float FieldOfViewFactor = .44f;

    /// <summary>For rims: the studio is lit for cars, and metal reflects its dark parts.</summary>
    private const float Exposure = 1.8f;

    private static readonly Color Ground = Color.Parse("#161C27"), NearlyWhite = new(.9f, .9f, .9f);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly Studio _studio = new();
    private readonly RenderTarget _tile = new("part", 404 * Supersampling, 232 * Supersampling, depthBits: 24, samples: 4);
    private readonly RenderTarget _swatch = new("swatch", 338 * Supersampling, 226 * Supersampling, depthBits: 24, samples: 4);

    /// <summary>Returns the variants of all parts for which a car offers more than one.</summary>
    public static IEnumerable<(CarPart Part, CustomizationVariant Variant)> KitsOf(CarBalance car) =>
        from offer in CarCustomizer.GetPartsFilter(car.Customize)!
        where offer.Key != CarPart.All && offer.Value.Count > 1
        from variant in offer.Value
        select (offer.Key, variant);

    /// <summary>Renders a kit on a car in stock paint, from the garage's view of the part.</summary>
    public SKImage RenderKit(string asset, CarPart part, CustomizationVariant variant)
    {
        var car = CarBuilder.NewCar(asset, physics: true, sound: false, rpm: false).CustomPart(part, variant).Create();
        var (bounds, view) = (car.Geometry!.Bounds, GarageViews.Find($"{part}")!);
        _studio.Middle.Position = new(0, 0, -bounds.Center.Z);
        car.SetupToTransform(_studio.Middle, steerAngle: 0, prewarm: true, allowWheelRotation: true);
        car.Vyro!.UpdateWheels();
        try
        {
            // Parts at either end move with the length of the car.
            var ahead = MathF.Abs(view.AimAhead) > 1 ? view.AimAhead * bounds.Size.Z / 4.6f : view.AimAhead;
            _studio.Render(_tile, default, -view.FromNose, view.Up, view.Distance, view.FieldOfView * FieldOfViewFactor, view.AimUp, Ground, ahead);
            return Downscale(_tile);
        }
        finally
        {
            car.Destroy();
        }
    }

    public SKImage RenderRim(string template)
    {
        var rim = CarBuilder.LoadRimPrefab(template)!.Copy();
        _studio.Middle.Position = Vector3.Zero;
        Scenes.Active.Add(rim);
        _studio.Render(_tile, default, turn: 72, rise: 4, distance: 10, fieldOfView: 14, height: 0, (Ground * (1 / Exposure)).WithAlpha(1), ahead: -.18f); // its face lies beside its middle
        rim.DestroyNow();
        return Downscale(_tile, Exposure);
    }

    public SKImage RenderFinish(PaintFinishType finish)
    {
        var paint = CarPaintMaterialLibrary.Library.CreateMaterial(finish, NearlyWhite, pbr: true)!;
        // The weave is four millimetres wide: it is visible only on a small ball that is seen from near.
        var radius = finish == PaintFinishType.CARBON_GLOSS ? .04f : 1;
        paint.Values.Set("_PaintMap", new Texture2D(1, 1)); // nothing is drawn on it
        var ball = new SceneObject("ball") { new MeshRenderer { Mesh = Ball(radius), Material = paint } };
        Scenes.Active.Add(ball);
        ball.Transform.Position = Vector3.UnitY;
        ball.Transform.LocalScale = new(1 / radius);
        _studio.Middle.Position = Vector3.Zero;
        _studio.Render(_swatch, default, turn: 0, rise: 12, distance: 10, fieldOfView: 7.6f, height: 1, Ground);
        ball.DestroyNow();
        return Downscale(_swatch);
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

    private static SKImage Downscale(RenderTarget target, float exposure = 1)
    {
        var photograph = new Texture2D(1, 1);
        photograph.Read(target);
        using var image = photograph.ToImage();
        var (width, height) = (target.Width / Supersampling, target.Height / Supersampling);
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var light = new SKPaint { ColorFilter = SKColorFilter.CreateColorMatrix([exposure, 0, 0, 0, 0, 0, exposure, 0, 0, 0, 0, 0, exposure, 0, 0, 0, 0, 0, 1, 0]) };
        surface.Canvas.DrawImage(image, new SKRect(0, 0, width, height), Smooth, light);
        return surface.Snapshot();
    }
}
