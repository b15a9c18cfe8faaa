using QVX.UI;
using SkiaSharp;
using Vantra.Ui;

namespace Pictures;

/// <summary>Pictures of the tickets on sale in the shop. They repeat the icon shown beside the player's number of tickets.</summary>
internal static class TicketPictures
{
    private const int Width = 960, Height = 720, Side = 600, Ground = 560;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    // Centre and angle of each ticket, from back to front.
    private static readonly (float X, float Y, float Turn)[] Two = [(436, 256, -13), (512, 344, 6)],
        Few = [.. Fan(5, -36, 20)], Many = [.. Fan(8, -38, 34), (470, 430, 4)];

    private static readonly Dictionary<string, (Icon Icon, (float, float, float)[] Places)> Offers = new()
    {
        ["tickets-1"] = (Icon.DuelTicket, Two), ["tickets-2"] = (Icon.DuelTicket, Few), ["tickets-3"] = (Icon.DuelTicket, Many),
        ["division-tickets-1"] = (Icon.Ticket, Two), ["division-tickets-2"] = (Icon.Ticket, Few), ["division-tickets-3"] = (Icon.Ticket, Many),
    };

    public static IEnumerable<string> Names => Offers.Keys;

    public static SKImage Draw(string name)
    {
        var (icon, places) = Offers[name];
        using var ticket = DrawIcon(icon);
        using var pixels = ticket.PeekPixels();
        var light = pixels.GetPixelColor(Side / 4, Side / 2);
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        Glow(canvas, 480, 350, 380, 1, light.WithAlpha(44));
        Glow(canvas, 480, 530, 320, .28f, light.WithAlpha(150));
        using (SKPaint soft = new() { ImageFilter = SKImageFilter.CreateBlur(3, 5), Color = SKColors.White.WithAlpha(90) },
               end = new() { BlendMode = SKBlendMode.DstIn, Shader = SKShader.CreateLinearGradient(new(0, Ground), new(0, Height - 10), [SKColors.White, SKColors.Transparent], SKShaderTileMode.Clamp) })
        {
            canvas.SaveLayer(soft);
            using (new SKAutoCanvasRestore(canvas))
            {
                canvas.Scale(1, -1, 0, Ground);
                Place(canvas, ticket, places);
            }
            canvas.DrawRect(0, 0, Width, Height + 200, end); // the blur samples beyond the edge
            canvas.Restore();
        }
        Place(canvas, ticket, places);
        return surface.Snapshot();
    }

    private static SKImage DrawIcon(Icon icon)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        Painter painter = new();
        painter.Begin(surface.Canvas, 1);
        icon.Draw(painter, new(0, 0, Side, Side), null);
        using SKPaint shade = new()
        {
            BlendMode = SKBlendMode.SrcATop,
            Shader = SKShader.CreateLinearGradient(new(100, 150), new(500, 450), [SKColors.White.WithAlpha(50), SKColors.Transparent, Palette.Frame.WithAlpha(110)], SKShaderTileMode.Clamp),
        };
        surface.Canvas.DrawRect(0, 0, Side, Side, shade);
        return surface.Snapshot();
    }

    /// <summary>Draws each ticket with a darker edge below and a highlight above.</summary>
    private static void Place(SKCanvas canvas, SKImage ticket, (float X, float Y, float Turn)[] places)
    {
        using SKPaint edge = new() { ColorFilter = SKColorFilter.CreateBlendMode(Palette.Mix(Palette.Frame, Palette.Pink, .25f), SKBlendMode.SrcIn) },
            rim = new() { ColorFilter = SKColorFilter.CreateBlendMode(SKColors.White.WithAlpha(200), SKBlendMode.SrcIn) };
        foreach (var (x, y, turn) in places)
        {
            using SKAutoCanvasRestore scope = new(canvas);
            canvas.Translate(x, y);
            canvas.RotateDegrees(turn);
            canvas.DrawImage(ticket, -Side / 2, -Side / 2 + 7, Smooth, edge);
            canvas.DrawImage(ticket, -Side / 2, -Side / 2 - 3, Smooth, rim);
            canvas.DrawImage(ticket, -Side / 2, -Side / 2, Smooth);
        }
    }

    private static IEnumerable<(float, float, float)> Fan(int count, float from, float to)
    {
        for (var i = 0; i < count; i++)
        {
            var turn = from + (to - from) * i / (count - 1);
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            yield return (490 + 300 * sin, 590 - 300 * cos, turn);
        }
    }

    private static void Glow(SKCanvas canvas, float x, float y, float radius, float height, SKColor color)
    {
        using SKAutoCanvasRestore scope = new(canvas);
        canvas.Translate(x, y);
        canvas.Scale(1, height);
        using SKPaint paint = new() { Shader = SKShader.CreateRadialGradient(new(0, 0), radius, [color, color.WithAlpha(0)], SKShaderTileMode.Clamp) };
        canvas.DrawCircle(0, 0, radius, paint);
    }
}
