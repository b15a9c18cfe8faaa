using SkiaSharp;
using static Pictures.Palette;

namespace Pictures;

/// <summary>Pictures of the workshops that can be installed in clubs, one house for each name.</summary>
internal static class WorkshopPictures
{
    private const int Width = 960, Height = 720;

    private static readonly Dictionary<string, (SKColor Light, Action<HouseBrush> Draw)> Houses = new()
    {
        ["shed_1"] = (Amber, CanalShed), ["shed_2"] = (Pink, PaintCorner), ["bay_1"] = (Cyan, BackstreetBay), ["bay_2"] = (Blue, NightDock),
        ["hall_1"] = (Orange, TurbineHall), ["hall_2"] = (Violet, GlassStudio), ["works_1"] = (Gold, MidnightWorks),
    };

    public static IEnumerable<string> Names => Houses.Keys;

    public static SKImage Draw(string name)
    {
        var (light, draw) = Houses[name];
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        using var halo = new SKPaint { Shader = SKShader.CreateRadialGradient(new(470, 360), 350, [light.WithAlpha(56), light.WithAlpha(0)], SKShaderTileMode.Clamp) };
        canvas.DrawRect(0, 0, Width, Height, halo);

        DrawOnGround(canvas, draw);
        using var brush = new HouseBrush(canvas, isMirrored: false);
        draw(brush);
        return surface.Snapshot();
    }

    private static void DrawOnGround(SKCanvas canvas, Action<HouseBrush> draw)
    {
        using var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(2, 7), Color = SKColors.White.WithAlpha(130) };
        using var end = new SKPaint { BlendMode = SKBlendMode.DstIn, Shader = SKShader.CreateLinearGradient(new(0, 520), new(0, 690), [SKColors.White, SKColors.Transparent], SKShaderTileMode.Clamp) };
        canvas.SaveLayer(soft);
        using (var brush = new HouseBrush(canvas, isMirrored: true)) draw(brush);
        canvas.DrawRect(0, 0, Width, Height + 200, end);
        canvas.Restore();
    }

    /// <summary>A car in the light of the open door.</summary>
    private static void Car(HouseBrush brush, float left)
    {
        using var place = brush.Front(0, left);
        brush.Fill("M0 0V.6L.45 .78L.95 1.36L2.15 1.4L2.75 .84L3.1 .68V0Z", Black);
        brush.Fill("M.1 .42L.55 .46V.58L.1 .54ZM2.5 .46L3 .42V.54L2.5 .58Z", White);
    }

    /// <summary>A wooden shed with a gable, by the canal.</summary>
    private static void CanalShed(HouseBrush brush)
    {
        SKColor wood = new(0x7A, 0x52, 0x48), tin = new(0x5C, 0x74, 0x8C);
        using (brush.Side()) brush.Fill(0, 0, 6, 2.8f, Side(wood));
        using (brush.Side()) brush.Window(1.6f, 1, 3, 2, Amber, Orange, 2, 2);
        using (brush.Front())
        {
            brush.Fill("M0 0H8.4V2.8L4.2 5.1L0 2.8Z", Front(wood));
            for (var x = .6f; x < 8.4f; x += .6f) brush.Fill(x - .025f, 0, x + .025f, 5.1f - MathF.Abs(x - 4.2f) * .5476f, Frame.WithAlpha(120));
            brush.Window(2.3f, 0, 6.1f, 2.4f, Amber, Orange, 4);
            brush.Fill("M1.1 0H2.3V2.4H1.1ZM6.1 0H7.3V2.4H6.1Z", Side(wood));
            brush.Line("M1.1 0L2.3 2.4M2.3 0L1.1 2.4M6.1 0L7.3 2.4M7.3 0L6.1 2.4", Frame, .1f);
        }
        Car(brush, 2.6f);
        brush.Roof(Top(tin), (4.2f, -.5f, 5.25f), (8.9f, -.5f, 2.65f), (8.9f, 6.4f, 2.65f), (4.2f, 6.4f, 5.25f));
        brush.Roof(Side(tin), (4.2f, -.5f, 5.25f), (-.5f, -.5f, 2.65f), (-.5f, 6.4f, 2.65f), (4.2f, 6.4f, 5.25f));
        using (brush.Front()) brush.Tube("M3.3 3.35Q3.75 3.75 4.2 3.35Q4.65 2.95 5.1 3.35M3.3 3.8Q3.75 4.2 4.2 3.8Q4.65 3.4 5.1 3.8", Cyan);
    }

    /// <summary>A paint shop with paint running down its walls.</summary>
    private static void PaintCorner(HouseBrush brush)
    {
        const string
            first = "M0 3.3V1.5Q.3 1 .6 1.5V2.3Q.8 2.6 1 2.3V1.9Q1.3 1.4 1.6 1.9V2.6Q1.8 2.8 2 2.6V2.5Q2.3 2.1 2.6 2.5V3.3Z",
            second = "M2.6 3.3V2.7Q2.9 2.4 3.2 2.7Q3.6 2.9 4 2.7Q4.3 2.4 4.6 2.7Q5 2.9 5.3 2.7Q5.6 2.4 6 2.7V3.3Z",
            third = "M6 3.3V2.7Q6.3 2.5 6.6 2.7V2.3Q6.9 1.8 7.2 2.3V2.6Q7.4 2.8 7.6 2.6V1.7Q7.9 1.2 8.2 1.7V2.4Q8.4 2.6 8.6 2.4V2Q8.8 1.7 9 2V3.3Z";
        SKColor plaster = new(0xA4, 0xAA, 0xC4);
        brush.Box(0, 0, 0, 9, 6, 3.3f, plaster);
        using (brush.Side())
        {
            brush.Fill("M0 3.3V1.5Q.4 1.2 .8 1.9V2.4Q1.1 2.7 1.4 2.4V2.1Q1.8 1.7 2.2 2.3V2.6Q2.8 2.9 3.4 2.5V3.3Z", Pink);
            brush.Fill("M3.4 3.3V2.5Q3.8 2 4.2 2.6Q5 2.9 6 2.4V3.3Z", Violet);
        }
        using (brush.Front())
        {
            brush.Fill(first, Pink);
            brush.Fill(second, Cyan);
            brush.Fill(third, Lime);
            brush.Window(2.7f, 0, 6.3f, 2.2f, White, Pink, 3, 2);
        }
        Car(brush, 2.95f);
        if (brush.IsMirrored) return;
        using (brush.Flat(3.3f)) brush.Fill(.35f, .35f, 8.65f, 5.65f, Side(plaster));
        foreach (var (x, color) in new[] { (1.6f, Pink), (3.8f, Cyan), (6, Lime) })
            using (brush.Front(1.2f, x, 3.3f)) brush.Tube("M.8 2.3Q.1 1.4 .1 .9Q.1 .2 .8 .2Q1.5 .2 1.5 .9Q1.5 1.4 .8 2.3Z", color);
    }

    /// <summary>Two storeys of brick, with a neon arrow at the entrance.</summary>
    private static void BackstreetBay(HouseBrush brush)
    {
        SKColor brick = new(0xA0, 0x54, 0x4C), steel = new(0x62, 0x6E, 0x86);
        brush.Box(6.4f, 2, 0, 3.4f, .5f, 1.8f, steel);
        using (brush.Front(1.4f)) brush.Line("M8.6 0V3.7H7.9", Frame, .12f);
        using (brush.Front(1.4f)) brush.Glow(7.9f, 3.6f, 1.5f, Amber.WithAlpha(170));
        brush.Box(0, 0, 0, 6.4f, 5.4f, 5.8f, brick);
        using (brush.Side())
        {
            brush.Window(1, 3.7f, 2, 5, Violet, Pink, 1, 2);
            brush.Window(3.4f, 3.7f, 4.4f, 5, Frame, Frame);
            brush.Line("M.6 3.3H4.9M.6 3.3V4.1H4.9V3.3M1.6 3.3V4.1M2.7 3.3V4.1M3.8 3.3V4.1M4.6 3.3L1.6 0M5 3.3L2 0", steel, .09f);
        }
        using (brush.Front())
        {
            for (var i = 0; i < 16; i++)
                using (brush.Moved(.2f + i * 3.52f % 5.7f, 2.8f + i * 1.2f % 2.8f)) brush.Fill(0, 0, .42f, .12f, Side(brick));
            brush.Window(.7f, 3.7f, 1.7f, 5, Amber, Orange, 1, 2);
            brush.Window(2.5f, 3.7f, 3.5f, 5, Frame, Frame);
            brush.Window(.5f, 0, 4.3f, 1.7f, White, Cyan, 3);
            brush.Fill(.5f, 1.7f, 4.3f, 2.6f, steel);
            brush.Line("M.5 1.9H4.3M.5 2.1H4.3M.5 2.3H4.3M.5 2.5H4.3", Frame, .05f);
        }
        Car(brush, .85f);
        using (brush.Front()) brush.Tube("M5.4 5.2V1.2H4.75M5.05 1.55L4.7 1.2L5.05 .85", Cyan, .14f);
        if (!brush.IsMirrored) Tank(brush, steel);
    }

    private static void Tank(HouseBrush brush, SKColor steel)
    {
        using var place = brush.Front(2.6f, 3.2f, 5.8f);
        brush.Line("M.2 0V.7M1.8 0V.7M1 0V.7", Frame, .12f);
        brush.Fill("M0 .6Q1 .3 2 .6V2Q1 1.7 0 2Z", Front(steel));
        brush.Fill("M0 .6Q.4 .45 .8 .45V1.85Q.4 1.85 0 2Z", Side(steel));
        brush.Fill("M-.1 1.95Q1 1.6 2.1 1.95L1 2.7Z", Top(steel));
    }

    /// <summary>A vaulted hall at the harbour, with a neon moon.</summary>
    private static void NightDock(HouseBrush brush)
    {
        SKColor steel = new(0x50, 0x66, 0x96), box = new(0xD8, 0x5A, 0x3A);
        using (brush.Side()) brush.Fill(0, 0, 6, 2.7f, Side(steel));
        using (brush.Side()) brush.Window(1, 1.2f, 5, 2, Blue, Violet, 4);
        using (brush.Front())
        {
            brush.Fill("M0 0H10V2.7Q5 6.1 0 2.7Z", Front(steel));
            brush.Window(.9f, 0, 4.7f, 2.4f, Cyan, Blue, 4, 2);
            brush.Fill(5.6f, 0, 9.2f, 2.4f, Side(steel));
            brush.Line("M5.6 .4H9.2M5.6 .8H9.2M5.6 1.2H9.2M5.6 1.6H9.2M5.6 2H9.2", Frame, .06f);
            foreach (var post in new[] { .6f, 4.7f, 5.3f, 9.2f })
                for (var i = 0; i < 6; i++) brush.Fill(post, i * .4f, post + .3f, i * .4f + .4f, i % 2 == 0 ? Gold : Black);
        }
        Car(brush, 1.2f);
        for (var i = 9; i >= 0; i--)
        {
            var tone = Mix(Top(steel), Side(steel), MathF.Abs(i - 6) / 7f);
            brush.Roof(tone, (i, -.3f, Vault(i)), (i + 1, -.3f, Vault(i + 1)), (i + 1, 6.2f, Vault(i + 1)), (i, 6.2f, Vault(i)));
        }
        using (brush.Front()) brush.Tube("M5.25 4A.62 .62 0 1 1 5.25 2.85A.75 .75 0 0 0 5.25 4Z", White, .09f);
        brush.Box(6.4f, -1.7f, 0, 3.2f, 1.3f, 1.3f, box);
        using (brush.Front(-1.7f, 6.4f)) brush.Line("M.4 .1V1.2M.8 .1V1.2M1.2 .1V1.2M1.6 .1V1.2M2 .1V1.2M2.4 .1V1.2M2.8 .1V1.2", Frame, .06f);

        static float Vault(float x) => 2.8f + 1.7f * (1 - (x - 5) * (x - 5) / 25);
    }

    /// <summary>A saw-tooth roof of glass, and a glowing turbine wheel.</summary>
    private static void TurbineHall(HouseBrush brush)
    {
        const float tooth = 2.6f;
        SKColor stone = new(0x70, 0x66, 0x78), tin = new(0x56, 0x5E, 0x78);
        if (!brush.IsMirrored)
        {
            brush.Box(6.6f, 5, 3, .8f, .8f, 4.2f, stone);
            brush.Box(8.4f, 5, 3, .8f, .8f, 3.4f, stone);
            using (brush.Front(5)) brush.Glow(7, 7.2f, .8f, Orange);
        }
        using (brush.Side()) brush.Fill(0, 0, 6, 3, Side(stone));
        for (var i = 3; i >= 0; i--)
        {
            brush.Roof(Top(tin), (i * tooth, 0, 4.5f), (i * tooth + tooth, 0, 3), (i * tooth + tooth, 6, 3), (i * tooth, 6, 4.5f));
            using (brush.Side(i * tooth)) brush.Window(0, 3, 6, 4.5f, Amber, Orange, 6);
        }
        using (brush.Side()) brush.Line("M1 .4V2.4M2 .4V2.4M3 .4V2.4M4 .4V2.4M5 .4V2.4", Frame, .1f);
        using (brush.Front())
        {
            brush.Fill("M0 0H10.4V3L7.8 4.5V3L5.2 4.5V3L2.6 4.5V3L0 4.5Z", Front(stone));
            brush.Window(1, 0, 5, 2.4f, Amber, Pink, 4, 2);
        }
        Car(brush, 1.4f);
        Turbine(brush);
    }

    private static void Turbine(HouseBrush brush)
    {
        using var place = brush.Front(0, 7.9f, 1.7f);
        brush.Fill("M-1.3 0A1.3 1.3 0 1 0 1.3 0A1.3 1.3 0 1 0 -1.3 0Z", Black);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            var (sin2, cos2) = MathF.SinCos(i * MathF.Tau / 7 + .55f);
            brush.Fill(FormattableString.Invariant($"M0 0L{1.15f * cos:0.##} {1.15f * sin:0.##}L{1.15f * cos2:0.##} {1.15f * sin2:0.##}Z"), Orange);
        }
        brush.Fill("M-.3 0A.3 .3 0 1 0 .3 0A.3 .3 0 1 0 -.3 0Z", Gold);
        brush.Tube("M-1.3 0A1.3 1.3 0 1 0 1.3 0A1.3 1.3 0 1 0 -1.3 0Z", Orange);
    }

    /// <summary>Two storeys with glass walls.</summary>
    private static void GlassStudio(HouseBrush brush)
    {
        SKColor slab = new(0xC4, 0xCA, 0xE6), mullion = new(0x3A, 0x30, 0x70);
        using (brush.Side()) brush.Window(0, 0, 6, 3.8f, Violet, Blue, 4, 1, mullion);
        using (brush.Front())
        {
            brush.Window(0, 0, 9, 3.8f, Violet, Pink, 6, 1, mullion);
            brush.Fill(0, 0, 9, .25f, Mix(Violet, White, .6f));
            brush.Fill("M4 3.8L6.6 3.8L3.2 0L.6 0Z", White.WithAlpha(36));
        }
        Car(brush, 2.9f);
        using (brush.Front()) brush.Tube("M1 3.2H8M0 0V3.8M9 0V3.8", White, .07f);
        using (brush.Side()) brush.Tube("M6 0V3.8", White, .06f);
        if (brush.IsMirrored) return;
        brush.Box(-.5f, -.7f, 3.8f, 10, 7.2f, .28f, slab);
        using (brush.Side(4.6f, 1.4f, 4.08f)) brush.Window(0, 0, 3.4f, 1.5f, Blue, Cyan, 3, 1, mullion);
        using (brush.Front(1.4f, 4.6f, 4.08f)) brush.Window(0, 0, 3.8f, 1.5f, Cyan, Violet, 3, 1, mullion);
        brush.Box(4.4f, 1.2f, 5.58f, 4.2f, 3.8f, .2f, slab);
        using (brush.Front(.6f, .8f, 4.3f)) brush.Tube("M0 1.1L.55 1.75H1.85L2.4 1.1L1.2 -.1ZM0 1.1H2.4M.8 1.1L1.2 -.1L1.6 1.1", Cyan, .08f);
    }

    /// <summary>A works with a clock tower, whose clock stands at a quarter to midnight.</summary>
    private static void MidnightWorks(HouseBrush brush)
    {
        SKColor stone = new(0x6A, 0x62, 0x8C), slate = new(0x4E, 0x58, 0x80);
        brush.Box(0, 0, 0, 10.4f, 6, 3.5f, stone);
        using (brush.Flat(3.5f)) if (!brush.IsMirrored) for (var i = 0; i < 3; i++) brush.Window(3.6f + i * 2.2f, 1, 5 + i * 2.2f, 5, Gold, Orange, 1, 3);
        using (brush.Front())
        {
            brush.Window(3.3f, 0, 6.6f, 2.4f, Gold, Pink, 3, 2);
            brush.Window(7, 0, 10, 2.4f, Pink, Violet, 3, 2);
            brush.Tube("M3 3.1H10.2", Gold, .1f);
        }
        Car(brush, 3.45f);
        brush.Box(-.2f, -.3f, 0, 3, 3, 6.6f, stone);
        using (brush.Side(-.2f, -.3f)) Clock(brush, nine: .78f);
        using (brush.Front(-.3f, -.2f))
        {
            Clock(brush, nine: -.78f);
            brush.Window(1, 0, 2, 1.9f, Gold, Orange, 1, 2);
            brush.Window(1.2f, 2.6f, 1.8f, 3.8f, Gold, Orange);
        }
        (float, float, float) top = (1.3f, 1.2f, 8.9f);
        brush.Roof(Side(slate), (-.5f, -.6f, 6.6f), (-.5f, 3, 6.6f), top);
        brush.Roof(Top(slate), (-.5f, -.6f, 6.6f), (3.1f, -.6f, 6.6f), top);
    }

    /// <param name="nine">The x coordinate of the minute hand's end, which points to nine.</param>
    private static void Clock(HouseBrush brush, float nine)
    {
        using var place = brush.Moved(1.5f, 5.2f);
        brush.Fill("M-1.05 0A1.05 1.05 0 1 0 1.05 0A1.05 1.05 0 1 0 -1.05 0Z", Mix(Gold, White, .55f));
        brush.Line(FormattableString.Invariant($"M0 0H{nine}M0 -.08L{nine * .15f} .55"), Black, .16f);
        brush.Tube("M-1.05 0A1.05 1.05 0 1 0 1.05 0A1.05 1.05 0 1 0 -1.05 0Z", Gold, .09f);
    }
}
