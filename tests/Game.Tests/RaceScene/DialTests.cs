using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class DialTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly RpmDial _dial = new() { ShowsWindow = true };
    private readonly SKSurface _picture = SKSurface.Create(new SKImageInfo(1920, 1080));

    public DialTests()
    {
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new SceneObject("dial") { Place.Middle(440, 440), _dial } });
    }

    public void Dispose()
    {
        _loop.Dispose();
        _picture.Dispose();
    }

    /// <summary>Parts that rarely change are cached as a picture, which must be updated after a change.</summary>
    [Fact]
    public void BlocksLightUpToTheNeedleAndTheGreenRangeMovesWhenItChanges()
    {
        const float blocks = 206, window = 232;
        (_dial.Value, _dial.WindowFrom, _dial.WindowTo) = (.5f, .7f, .8f);
        Draw();
        Assert.True(At(.39f, blocks).Red > 2 * At(.61f, blocks).Red);
        Assert.True(IsLime(At(.75f, window)) && !IsLime(At(.25f, window)));

        (_dial.Value, _dial.WindowFrom, _dial.WindowTo) = (.7f, .2f, .3f);
        Draw();
        Assert.True(At(.61f, blocks).Red > 2 * At(.86f, blocks).Red);
        Assert.True(IsLime(At(.25f, window)) && !IsLime(At(.75f, window)));
    }

    private static bool IsLime(SKColor color) => color.Green > 150 && color.Blue < 120;

    private void Draw()
    {
        _loop.Step(.02);
        _picture.Canvas.Clear(SKColors.Black);
        _loop.Part<UserInterface>().Draw(_picture.Canvas);
    }

    /// <param name="share">The position on the scale, from 0 to 1.</param>
    private SKColor At(float share, float radius)
    {
        var (sin, cos) = MathF.SinCos(Maths.ToRadians(RpmDial.HalfAngle * (2 * share - 1)));
        using var image = _picture.Snapshot();
        using var bitmap = SKBitmap.FromImage(image);
        return bitmap.GetPixel((int)(960 + sin * radius), (int)(540 - cos * radius));
    }
}
