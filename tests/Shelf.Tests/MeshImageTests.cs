using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class MeshImageTests
{
    [Fact]
    public void AMeshShowsItsWindowOfThePictureAndWithoutOneItsColour()
    {
        using var loop = new GameLoop();
        var mesh = new Mesh { Positions = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], Uv0 = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)] };
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        var picture = Picture.Paint("red and blue", 20, 10, static canvas =>
        {
            canvas.Clear(SKColors.Red);
            canvas.DrawRect(10, 0, 10, 10, new() { Color = SKColors.Blue });
        });
        var image = new MeshImage { Mesh = mesh, Sprite = picture, SpriteRect = new(.5f, 0, .5f, 1), Color = Color.White };
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new SceneObject("shape") { Place.At(0, 0, 400, 400, Align.Center), image } });

        Assert.Equal(SKColors.Blue, Draw());
        image.Sprite = null;
        Assert.Equal(SKColors.White, Draw());

        SKColor Draw()
        {
            loop.Step(.01);
            using var shot = new SKBitmap((int)Window.Size.X, (int)Window.Size.Y);
            using var canvas = new SKCanvas(shot);
            UserInterface.Current.Draw(canvas);
            return shot.GetPixel(shot.Width / 2 + 150, shot.Height / 2 - 150);
        }
    }
}
