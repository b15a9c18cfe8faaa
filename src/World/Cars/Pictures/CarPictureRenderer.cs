using System.Numerics;
using QVX.Customizer;
using SkiaSharp;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Renders the pictures of cars for their cards: from the front left, with lit lamps, on a transparent background with their shadow and
/// their reflection in the floor.
/// </summary>
internal sealed class CarPictureRenderer : IDisposable
{
    /// <summary>Twice the size of the largest card that shows the picture, for screens with that pixel density.</summary>
    public const int PictureWidth = 872, PictureHeight = 420;

    /// <summary>Size at which a car is rendered; scaling the picture down smooths its edges.</summary>
    private const int RenderWidth = 2 * PictureWidth, RenderHeight = 2 * PictureHeight;

    /// <summary>Metres by which the car stands behind the centre, because its nose is nearer to the camera and takes up more room.</summary>
    private const float BackOffset = .2f;

    private static readonly int OwnLayer = Layers.Define("Portrait");
    private static readonly PropertyId LampStrengthId = "_LampStrength";

    /// <summary>Head lamps, tail lamps and indicators. The studio's daylight leaves only a fourteenth of their strength.</summary>
    private static readonly Vector4 Lit = new(9, 9, .06f, 0), Unlit = default;

    private static readonly SKRect PictureArea = new(0, 0, PictureWidth, PictureHeight);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    private static readonly (float Spread, float Strength)[] Halos = [(3.5f, 1.6f), (13, 2.4f), (37, 3)];

    private readonly Studio _studio = new();
    private readonly RenderTarget _target = new("portrait", RenderWidth, RenderHeight, depthBits: 24, samples: 4);

    /// <summary>Renders a car in its stock paint and on its stock rims.</summary>
    public SKImage Render(string asset)
    {
        var car = Place(CarBuilder.NewCar(asset, physics: true, sound: false, rpm: false));
        try
        {
            return Compose(RenderToTemporary(car, Unlit, Color.Black), RenderToTemporary(car, Lit, Color.Black), RenderToTemporary(car, Lit, Color.White),
                RenderToTemporary(car, Lit, Color.Black, fromBelow: true));
        }
        finally
        {
            car.Destroy();
        }
    }

    /// <summary>
    /// Renders a player's customised car while the game continues. It takes a few frames, during which the player sees nothing of it.
    /// </summary>
    /// <returns>A PNG file.</returns>
    public async Task<byte[]> RenderThumbnail(string asset, Func<CarCustomizer> look)
    {
        await CarSource.Prepare(asset);
        var car = Place(CarBuilder.NewCar(asset, physics: true, sound: false, rpm: false).SetCustomizer(look()));
        try
        {
            foreach (var renderer in car.Root!.Object.GetAllBelow<MeshRenderer>(includeInactive: true)) renderer.Object.Layer = OwnLayer;
            _studio.CullingMask = Layers.Mask(OwnLayer);
            var unlit = await RenderAlone(car, Unlit, Color.Black);
            var lit = await RenderAlone(car, Lit, Color.Black);
            var litOnWhite = await RenderAlone(car, Lit, Color.White);
            var mirrored = await RenderAlone(car, Lit, Color.Black, fromBelow: true);
            return await Task.Run(() =>
            {
                using var print = Compose(unlit, lit, litOnWhite, mirrored);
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
        _studio.Middle.Position = new(0, 0, -car.Geometry!.Bounds.Center.Z - BackOffset);
        car.SetupToTransform(_studio.Middle, steerAngle: 0, prewarm: true, allowWheelRotation: true);
        car.Vyro!.UpdateWheels();
        return car;
    }

    private async Task<Texture2D> RenderAlone(CarBuilder.CarData car, Vector4 lamps, Color backdrop, bool fromBelow = false)
    {
        if (!car.Root.Exists()) throw new OperationCanceledException("The scene was unloaded before the picture was rendered.");
        car.Root.Object.SetActive(true);
        var photograph = RenderToTemporary(car, lamps, backdrop, fromBelow);
        car.Root.Object.SetActive(false);
        await Frame.Next();
        return photograph;
    }

    /// <param name="fromBelow">Renders the car as a mirror on the floor would see it; that picture is upside down.</param>
    private Texture2D RenderToTemporary(CarBuilder.CarData car, Vector4 lamps, Color backdrop, bool fromBelow = false)
    {
        var side = fromBelow ? -1 : 1;
        foreach (var part in car.Geometry!.MeshRenderers) part.MeshRenderer.Values.Set(LampStrengthId, lamps);
        var (distance, height) = FocusCamera(car.Geometry.Bounds);
        _studio.Render(_target, default, turn: -40, rise: 6 * side, distance, fieldOfView: 10, height * side, backdrop);
        return ToTexture2D(_target);
    }

    /// <summary>
    /// Returns distance and height of the camera. It is nearer to a small car, which then fills its card but still looks small beside
    /// others.
    /// </summary>
    private static (float Distance, float Height) FocusCamera(Box car) => (7.1f + 1.4f * car.Size.Z, .02f + .4f * car.Size.Y);

    private static Texture2D ToTexture2D(RenderTarget photograph)
    {
        var texture = new Texture2D(1, 1);
        texture.Read(photograph);
        return texture;
    }

    private static SKImage Compose(Texture2D unlit, Texture2D lit, Texture2D litOnWhite, Texture2D mirrored)
    {
        KeepLampLight(unlit.Pixels, lit.Pixels);
        CutOut(lit.Pixels, litOnWhite.Pixels);
        using var lamps = unlit.ToImage();
        using var car = lit.ToImage();
        using var surface = SKSurface.Create(new SKImageInfo(PictureWidth, PictureHeight, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear();
        DrawGround(canvas);
        DrawMirrored(canvas, mirrored);
        canvas.DrawImage(car, PictureArea, Smooth);
        foreach (var (spread, strength) in Halos) DrawGlow(canvas, lamps, spread, strength);
        return surface.Snapshot();
    }

    /// <summary>Draws light in the air behind the car and on its floor; without it a dark car would be hard to see on a dark card.</summary>
    private static void DrawGround(SKCanvas canvas)
    {
        DrawPool(canvas, new(110, 112, 205), 120, height: .46f, y: .54f);
        DrawPool(canvas, new(190, 205, 235), 70, height: .20f, y: .79f);
    }

    /// <summary>Draws the reflection in a polished floor: it adds a part of the car's light, which decreases with the height on the car.</summary>
    private static void DrawMirrored(SKCanvas canvas, Texture2D photograph)
    {
        const float strength = .5f;
        SetAdditiveAlpha(photograph.Pixels);
        using var car = photograph.ToImage();
        using var fade = SKShader.CreateLinearGradient(new(0, .68f * PictureHeight), new(0, PictureHeight), [SKColors.White, SKColors.Transparent], SKShaderTileMode.Clamp);
        using var mask = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
        using var light = new SKPaint { BlendMode = SKBlendMode.Plus };
        using var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(1.2f, 2.2f) };
        canvas.SaveLayer(light);
        canvas.Save();
        canvas.Scale(1, -1, 0, .5f * PictureHeight);
        canvas.DrawImage(car, PictureArea, Smooth, soft);
        canvas.Restore();
        canvas.DrawPaint(mask);
        canvas.Restore();

        // For additive light: alpha follows the brightness.
        static void SetAdditiveAlpha(Span<byte> pixels)
        {
            for (var i = 0; i < pixels.Length; i += 4)
            {
                for (var c = i; c < i + 3; c++) pixels[c] = (byte)(strength * pixels[c]);
                pixels[i + 3] = Math.Max(pixels[i], Math.Max(pixels[i + 1], pixels[i + 2]));
            }
        }
    }

    /// <param name="y">Distance of the centre from the top, as a share of the picture's height.</param>
    /// <param name="height">Half the height, as a share of the picture's.</param>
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
        canvas.DrawImage(lamps, PictureArea, Smooth, halo);
    }

    /// <summary>Leaves only the light of the lamps in the first picture, for their glow.</summary>
    private static void KeepLampLight(Span<byte> unlit, ReadOnlySpan<byte> lit)
    {
        for (var i = 0; i < lit.Length; i += 4)
        {
            for (var c = i; c < i + 3; c++) unlit[c] = (byte)Math.Max(lit[c] - unlit[c], 0);
            unlit[i + 3] = Math.Max(unlit[i], Math.Max(unlit[i + 1], unlit[i + 2]));
        }
    }

    /// <summary>
    /// Computes the transparency from pictures on black and on white: it is what the white background adds to a pixel. Only the shadow is
    /// translucent, and it fades out towards the edges of the picture.
    /// </summary>
    private static void CutOut(Span<byte> onBlack, ReadOnlySpan<byte> onWhite)
    {
        const int translucent = 160;
        for (var i = 0; i < onBlack.Length; i += 4)
        {
            var density = 255 - Math.Max(onWhite[i + 1] - onBlack[i + 1], 0);
            var x = i / 4 % RenderWidth;
            var fromEdge = Math.Min(x, RenderWidth - 1 - x) / (.16f * RenderWidth);
            onBlack[i + 3] = (byte)(density < translucent ? density * Math.Min(fromEdge, 1) : density);
        }
    }
}
