using SkiaSharp;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Texture atlas of spectators from the hips up, side by side, each with the centre of the face at the same place. Red holds clothes,
/// green skin, blue hair; all are darker where little light reaches them.
/// </summary>
internal static class SpectatorAtlas
{
    // In pixels; Metre is the length of one metre.
    private const int Width = 128, Height = 256, Metre = 200;

    private static readonly SKColor Clothes = new(255, 0, 0), Skin = new(0, 255, 0), Hair = new(0, 0, 255);

    /// <summary>The first six stay calm, the next two film, the others cheer.</summary>
    private static readonly Figure[] Figures =
    [
        new(Head.Short, new(.25f, .5f, .2f, .7f)),
        new(Head.Long, new(.24f, .52f, .06f, .6f)),
        new(Head.Cap, new(.26f, .5f, -.1f, .46f)), // arms crossed
        new(Head.Hood, new(.25f, .5f, .13f, .64f)),
        new(Head.Long, new(.27f, .5f, -.1f, .47f)),
        new(Head.Cap, new(.24f, .46f, .03f, .42f)), // leaning on the rail
        new(Head.Short, new(.24f, .2f, .06f, -.19f)),
        new(Head.Cap, new(.24f, .2f, .06f, -.19f)),
        new(Head.Short, new(.26f, .06f, .2f, -.3f), HasSleeves: false),
        new(Head.Long, new(.25f, .04f, .22f, -.26f), new(.25f, .5f, .2f, .7f)),
        new(Head.Cap, new(.25f, .02f, .24f, -.32f), new(.26f, .1f, .14f, -.2f)),
        new(Head.Short, new(.25f, .36f, .07f, .1f)), // shouting through both hands
    ];

    private static readonly Lazy<Texture2D> Painted = new(static () =>
    {
        var texture = Texture2D.Paint(Width * Figures.Length, Height, Paint, mipmaps: true);
        texture.Name = "spectators";
        return texture;
    });

    public static Texture2D Texture => Painted.Value;

    private enum Head { Short, Long, Cap, Hood }

    private static void Paint(SKCanvas canvas)
    {
        for (var i = 0; i < Figures.Length; i++)
        {
            canvas.Save();
            canvas.ClipRect(new(i * Width + 2, 2, (i + 1) * Width - 2, Height));
            canvas.Translate((i + .5f) * Width, .4f * Height);
            canvas.Scale(Metre);
            Figures[i].Draw(canvas);
            canvas.Restore();
        }
    }

    /// <summary>Elbow and hand in metres from the centre of the face, y down.</summary>
    private readonly record struct Arm(float ElbowX, float ElbowY, float HandX, float HandY);

    /// <param name="Right">Null for the mirrored left arm.</param>
    private sealed record Figure(Head Head, Arm Left, Arm? Right = null, bool HasSleeves = true)
    {
        public void Draw(SKCanvas canvas)
        {
            if (Head == Head.Long) Oval(canvas, 0, .06f, .115f, .19f, Hair, .6f);
            Body(canvas);
            Face(canvas);
            DrawArm(canvas, Left, 1);
            DrawArm(canvas, Right ?? Left, -1);
        }

        private void Body(SKCanvas canvas)
        {
            using var light = SKShader.CreateLinearGradient(new(0, .16f), new(0, .75f), [Dim(Clothes, .95f), Dim(Clothes, .35f)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = light };
            using var shape = SKPath.ParseSvgPathData("M-.06 .15C-.15 .18 -.21 .2 -.215 .3L-.175 .9H.175L.215 .3C.21 .2 .15 .18 .06 .15Z");
            canvas.DrawPath(shape, paint);
            if (Head is Head.Short or Head.Hood)
            {
                using var shirt = SKPath.ParseSvgPathData("M-.055 .16H.055L.012 .5V.9H-.012V.5Z");
                using var dark = new SKPaint { IsAntialias = true, Color = Dim(Clothes, .3f) };
                canvas.DrawPath(shirt, dark);
            }
            if (Head == Head.Cap) Line(canvas, -.16f, .36f, .16f, .36f, .05f, Hair, .9f);
        }

        private void Face(SKCanvas canvas)
        {
            Line(canvas, 0, .08f, 0, .14f, .1f, Skin, .4f);
            Oval(canvas, 0, 0, .087f, .118f, Skin, .95f);
            Oval(canvas, 0, .062f, .028f, .009f, Skin, .45f);
            Line(canvas, 0, 0, .004f, .03f, .016f, Skin, .75f);
            foreach (var eye in (float[])[-.034f, .034f]) Oval(canvas, eye, -.01f, .019f, .011f, Skin, .3f);

            var color = Head is Head.Cap or Head.Hood ? Clothes : Hair;
            using var top = SKPath.ParseSvgPathData(Head == Head.Hood
                ? "M-.1 .12C-.14 -.08 -.1 -.15 0 -.15S.14 -.08 .1 .12L.07 .1C.09 -.06 .05 -.09 0 -.09S-.09 -.06 -.07 .1Z"
                : "M-.09 0C-.1 -.1 -.06 -.14 0 -.14S.1 -.1 .09 0C.07 -.03 .07 -.05 .05 -.06H-.05C-.07 -.05 -.07 -.03 -.09 .0Z");
            using var paint = new SKPaint { IsAntialias = true, Color = Dim(color, .9f) };
            canvas.DrawPath(top, paint);
            if (Head == Head.Cap) Line(canvas, -.07f, -.045f, .07f, -.045f, .03f, color, .5f);
        }

        /// <summary>Draws an arm with its own shadow; without it the arm would not stand out from the body.</summary>
        private void DrawArm(SKCanvas canvas, Arm arm, int side)
        {
            const float shoulder = .17f, shoulderY = .235f;
            var (elbowX, handX) = (side * arm.ElbowX, side * arm.HandX);
            Line(canvas, elbowX, arm.ElbowY, handX, arm.HandY, .115f, Clothes, .25f);
            Line(canvas, side * shoulder, shoulderY, elbowX, arm.ElbowY, .09f, Clothes, .75f);
            Line(canvas, elbowX, arm.ElbowY, handX, arm.HandY, .07f, HasSleeves ? Clothes : Skin, .9f);
            Oval(canvas, handX, arm.HandY, .04f, .045f, Skin, .9f);
        }

        private static void Oval(SKCanvas canvas, float x, float y, float width, float height, SKColor color, float light)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = Dim(color, light) };
            canvas.DrawOval(x, y, width, height, paint);
        }

        private static void Line(SKCanvas canvas, float x, float y, float toX, float toY, float width, SKColor color, float light)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = Dim(color, light), StrokeWidth = width, StrokeCap = SKStrokeCap.Round };
            canvas.DrawLine(x, y, toX, toY, paint);
        }

        private static SKColor Dim(SKColor color, float light) => new((byte)(color.Red * light), (byte)(color.Green * light), (byte)(color.Blue * light));
    }
}
