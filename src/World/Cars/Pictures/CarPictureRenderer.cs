using System.Numerics;
using QVX.Customizer;
using SkiaSharp;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Photographs cars for their cards: from the front on the left, lamps lit, cut out of the studio with the shadow that
/// they stand on and their mirror image in its floor.
/// </summary>
internal sealed class CarPictureRenderer : IDisposable
{
    /// <summary>Twice the largest card that shows it, for screens of that density.</summary>
    public const int PictureWidth = 872, PictureHeight = 420;

    /// <summary>Of the photograph, which is printed smaller: its edges are smooth then.</summary>
    private const int RenderWidth = 2 * PictureWidth, RenderHeight = 2 * PictureHeight;

    /// <summary>How far the car stands behind the middle: its nose is nearer to the eye and takes more room.</summary>
    private const float Behind = .2f;

    private static readonly int OwnLayer = Layers.Define("Portrait");
    private static readonly PropertyId LampStrengthId = "_LampStrength";

    /// <summary>Head, tail and turn; the studio's daylight leaves a fourteenth of it.</summary>
    private static readonly Vector4 Lit = new(9, 9, .06f, 0), Unlit = default;

    private static readonly SKRect Whole = new(0, 0, PictureWidth, PictureHeight);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    private static readonly (float Spread, float Strength)[] Halos = [(3.5f, 1.6f), (13, 2.4f), (37, 3)];

    private readonly Studio _studio = new();
    private readonly RenderTarget _target = new("portrait", RenderWidth, RenderHeight, depthBits: 24, samples: 4);

    /// <summary>In the paint and on the rims that it is sold with.</summary>
    public SKImage Take(string asset)
    {
        var car = Place(CarBuilder.NewCar(asset, physics: true, sound: false, rpm: false));
        try
        {
            return Print(RenderToTemporary(car, Unlit, Color.Black), RenderToTemporary(car, Lit, Color.Black), RenderToTemporary(car, Lit, Color.White),
                RenderToTemporary(car, Lit, Color.Black, fromBelow: true));
        }
        finally
        {
            car.Destroy();
        }
    }

    /// <summary>
    /// As a player has made it, while the game goes on: that takes a few frames, and nothing is seen of it there.
    /// </summary>
    /// <returns>A PNG file.</returns>
    public async Task<byte[]> RenderThumbnail(string asset, Func<CarCustomizer> look)
    {
        await CarSource.Prepare(asset);
        var car = Place(CarBuilder.NewCar(asset, physics: true, sound: false, rpm: false).SetCustomizer(look()));
        try
        {
            foreach (var renderer in car.Root!.Object.GetAllBelow<MeshRenderer>(includeInactive: true)) renderer.Object.Layer = OwnLayer;
            _studio.SeenLayers = Layers.Mask(OwnLayer);
            var unlit = await ShootAlone(car, Unlit, Color.Black);
            var lit = await ShootAlone(car, Lit, Color.Black);
            var litOnWhite = await ShootAlone(car, Lit, Color.White);
            var mirrored = await ShootAlone(car, Lit, Color.Black, fromBelow: true);
            return await Task.Run(() =>
            {
                using var print = Print(unlit, lit, litOnWhite, mirrored);
                using var png = print.Encode(SKEncodedImageFormat.Png, 100);
                return png.ToArray();
            });
        }
        finally
        {
            car.Destroy();
        }
    }

    public void Dispose()
    {
        _studio.Dispose();
        _target.DestroyNow();
    }

    private CarBuilder.CarData Place(CarBuilder builder)
    {
        var car = builder.Create();
        _studio.Middle.Position = new(0, 0, -car.Geometry!.Bounds.Center.Z - Behind);
        car.SetupToTransform(_studio.Middle, steerAngle: 0, prewarm: true, allowWheelRotation: true);
        car.Vyro!.UpdateWheels();
        return car;
    }

    private async Task<Texture2D> ShootAlone(CarBuilder.CarData car, Vector4 lamps, Color backdrop, bool fromBelow = false)
    {
        if (!car.Root.Exists()) throw new OperationCanceledException("The scene went before the picture was taken.");
        car.Root.Object.SetActive(true);
        var photograph = RenderToTemporary(car, lamps, backdrop, fromBelow);
        car.Root.Object.SetActive(false);
        await Frame.Next();
        return photograph;
    }

    /// <param name="fromBelow">From where a mirror on the floor would see the car. That picture stands on its head.</param>
    private Texture2D RenderToTemporary(CarBuilder.CarData car, Vector4 lamps, Color backdrop, bool fromBelow = false)
    {
        var side = fromBelow ? -1 : 1;
        foreach (var part in car.Geometry!.MeshRenderers) part.MeshRenderer.Values.Set(LampStrengthId, lamps);
        var (distance, height) = FocusCamera(car.Geometry.Bounds);
        _studio.Shoot(_target, default, turn: -40, rise: 6 * side, distance, fieldOfView: 10, height * side, backdrop);
        return ToTexture2D(_target);
    }

    /// <summary>A small car comes nearer: it still looks small beside the others, but fills its card.</summary>
    private static (float Distance, float Height) FocusCamera(Box car) => (7.1f + 1.4f * car.Size.Z, .02f + .4f * car.Size.Y);

    private static Texture2D ToTexture2D(RenderTarget photograph)
    {
        var texture = new Texture2D(1, 1);
        texture.Read(photograph);
        return texture;
    }

    private static SKImage Print(Texture2D unlit, Texture2D lit, Texture2D litOnWhite, Texture2D mirrored)
    {
        LeaveLampLight(unlit.Pixels, lit.Pixels);
        CutOut(lit.Pixels, litOnWhite.Pixels);
        using var lamps = unlit.ToImage();
        using var car = lit.ToImage();
        using var surface = SKSurface.Create(new SKImageInfo(PictureWidth, PictureHeight, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear();
        DrawGround(canvas);
        DrawMirrored(canvas, mirrored);
        canvas.DrawImage(car, Whole, Smooth);
        foreach (var (spread, strength) in Halos) DrawGlow(canvas, lamps, spread, strength);
        return surface.Snapshot();
    }

    /// <summary>Light in the air behind the car and on its floor: without it a dark one sinks into a dark card.</summary>
    private static void DrawGround(SKCanvas canvas)
    {
        DrawPool(canvas, new(110, 112, 205), 120, height: .46f, y: .54f);
        DrawPool(canvas, new(190, 205, 235), 70, height: .20f, y: .79f);
    }

    /// <summary>A polished floor: it adds a part of the car's light, less of it the higher on the car that comes from.</summary>
    private static void DrawMirrored(SKCanvas canvas, Texture2D photograph)
    {
        const float strength = .5f;
        Thin(photograph.Pixels);
        using var car = photograph.ToImage();
        using var fade = SKShader.CreateLinearGradient(new(0, .68f * PictureHeight), new(0, PictureHeight), [SKColors.White, SKColors.Transparent], SKShaderTileMode.Clamp);
        using var mask = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
        using var light = new SKPaint { BlendMode = SKBlendMode.Plus };
        using var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(1.2f, 2.2f) };
        canvas.SaveLayer(light);
        canvas.Save();
        canvas.Scale(1, -1, 0, .5f * PictureHeight);
        canvas.DrawImage(car, Whole, Smooth, soft);
        canvas.Restore();
        canvas.DrawPaint(mask);
        canvas.Restore();

        // As light that is added: as dense as it is bright.
        static void Thin(Span<byte> pixels)
        {
            for (var i = 0; i < pixels.Length; i += 4)
            {
                for (var c = i; c < i + 3; c++) pixels[c] = (byte)(strength * pixels[c]);
                pixels[i + 3] = Math.Max(pixels[i], Math.Max(pixels[i + 1], pixels[i + 2]));
            }
        }
    }

    /// <param name="height">Half of it, and y from the top, in shares of the picture.</param>
    private static void DrawPool(SKCanvas canvas, SKColor color, byte density, float height, float y)
    {
        var place = SKMatrix.CreateScaleTranslation(PictureWidth * .5f, PictureHeight * height, PictureWidth * .5f, PictureHeight * y);
        SKColor[] colors = [color.WithAlpha(density), color.WithAlpha((byte)(density * .56f)), color.WithAlpha((byte)(density * .14f)), color.WithAlpha(0)];
        using var pool = SKShader.CreateRadialGradient(default, 1, colors, [0, .4f, .75f, 1], SKShaderTileMode.Clamp, place);
        using var paint = new SKPaint { Shader = pool };
        canvas.DrawPaint(paint);
    }

    private static void DrawGlow(SKCanvas canvas, SKImage lamps, float spread, float strength)
    {
        using var halo = new SKPaint
        {
            BlendMode = SKBlendMode.Plus,
            ImageFilter = SKImageFilter.CreateBlur(spread, spread),
            ColorFilter = SKColorFilter.CreateColorMatrix(
                [strength, 0, 0, 0, 0, 0, strength, 0, 0, 0, 0, 0, strength, 0, 0, 0, 0, 0, strength, 0]),
        };
        canvas.DrawImage(lamps, Whole, Smooth, halo);
    }

    /// <summary>The difference that the lamps make, for their glow.</summary>
    private static void LeaveLampLight(Span<byte> unlit, ReadOnlySpan<byte> lit)
    {
        for (var i = 0; i < lit.Length; i += 4)
        {
            for (var c = i; c < i + 3; c++) unlit[c] = (byte)Math.Max(lit[c] - unlit[c], 0);
            unlit[i + 3] = Math.Max(unlit[i], Math.Max(unlit[i + 1], unlit[i + 2]));
        }
    }

    /// <summary>
    /// Over black everything has its colour times its density; what white adds to it shone through. Only the shadow is
    /// thin, and it ends before the picture does.
    /// </summary>
    private static void CutOut(Span<byte> onBlack, ReadOnlySpan<byte> onWhite)
    {
        const int thin = 160;
        for (var i = 0; i < onBlack.Length; i += 4)
        {
            var density = 255 - Math.Max(onWhite[i + 1] - onBlack[i + 1], 0);
            var x = i / 4 % RenderWidth;
            var fromEdge = Math.Min(x, RenderWidth - 1 - x) / (.16f * RenderWidth);
            onBlack[i + 3] = (byte)(density < thin ? density * Math.Min(fromEdge, 1) : density);
        }
    }
}
