using QVX.Customizer;
using QVX.Presentation;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Presentation;

[Collection("window")]
public sealed class CarPictureTests : IDisposable
{
    private const string Car = "kettra_boxen";

    private readonly GameHost _host = new("test", CarPictureRenderer.PictureWidth / 8, CarPictureRenderer.PictureHeight / 8, offscreen: true);
    private readonly SKImage _kept;

    static CarPictureTests() => Catalogue.Add(typeof(CarPictureRenderer).Assembly);

    public CarPictureTests() => _kept = Assets.Load<Texture2D>("Icons/Cars/" + Car)!.ToImage();

    public void Dispose()
    {
        _kept.Dispose();
        _host.Dispose();
    }

    /// <summary>If this fails after an intended change, render the pictures again with tools/Pictures.</summary>
    [Fact]
    public void ThePictureOfACarMatchesItsModel()
    {
        using var portrait = new CarPictureRenderer();
        using var taken = portrait.Render(Car);
        AssertAlike(_kept, taken);
    }

    [Fact]
    public void TheStudioIsNotVisibleWhileThePlayersCarIsRendered()
    {
        var camera = new SceneObject("camera") { new Camera() };
        camera.Transform.Position = new(0, 3, -6);
        camera.Transform.LookAt(default);
        Scenes.Active.Add(camera);
        using var portrait = new CarPictureRenderer();
        var picture = portrait.RenderThumbnail(Car, static () => CarCustomizer.From(new(), Car));
        do
        {
            _host.Step(1 / 60.0);
            using var seen = _host.Capture();
            Assert.DoesNotContain(seen.Pixels, static pixel => pixel.Green > 20);
        }
        while (!picture.Wait(1));
    }

    [Fact]
    public void ASmallCardShowsTheWholePictureInTheSameColours()
    {
        Scenes.Active.Add(new SceneObject("canvas")
        {
            new Canvas(), new Image { Color = Color.Black }, new SceneObject("picture") { new RawImage { Texture = Assets.Load<Texture>("Icons/Cars/" + Car) } },
        });
        _host.Step(.01);
        using var shown = _host.Capture();
        using var image = SKImage.FromBitmap(shown);
        AssertAlike(_kept, image);
    }

    /// <summary>Compares the mean colours of a few areas, on black.</summary>
    private static void AssertAlike(SKImage expected, SKImage actual)
    {
        using SKBitmap a = Fields(expected), b = Fields(actual);
        Assert.Contains(a.Pixels, pixel => pixel.Green > 100);
        Assert.All(a.Pixels.Zip(b.Pixels), pair =>
        {
            Assert.Equal(pair.First.Red, pair.Second.Red, 12.0);
            Assert.Equal(pair.First.Green, pair.Second.Green, 12.0);
            Assert.Equal(pair.First.Blue, pair.Second.Blue, 12.0);
        });
    }

    private static SKBitmap Fields(SKImage image)
    {
        var fields = new SKBitmap(12, 6, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(fields);
        canvas.Clear(SKColors.Black);
        canvas.DrawImage(image, new SKRect(0, 0, fields.Width, fields.Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return fields;
    }
}
