using SkiaSharp;

namespace Pictures;

/// <summary>The colours of the workshops at night.</summary>
internal static class Palette
{
    public static readonly SKColor
        Frame = new(0x16, 0x16, 0x2C), Black = new(0x0A, 0x0C, 0x14), White = new(0xF4, 0xF2, 0xFF),
        Cyan = new(0x2B, 0xD9, 0xFF), Pink = new(0xFF, 0x4F, 0x93), Lime = new(0xC6, 0xFF, 0x3D), Violet = new(0x7A, 0x4D, 0xFF),
        Amber = new(0xFF, 0xA6, 0x2E), Orange = new(0xFF, 0x6A, 0x2B), Gold = new(0xFF, 0xC9, 0x4D), Blue = new(0x3A, 0x6B, 0xFF);

    private static readonly SKColor Night = new(0x14, 0x12, 0x30), Sky = new(0x6E, 0x8C, 0xB8);

    public static SKColor Side(SKColor color) => Mix(color, Night, .45f);
    public static SKColor Front(SKColor color) => Mix(color, Night, .62f);
    public static SKColor Top(SKColor color) => Mix(color, Sky, .3f);

    public static SKColor Mix(SKColor from, SKColor to, float share) => new(
        (byte)(from.Red + (to.Red - from.Red) * share), (byte)(from.Green + (to.Green - from.Green) * share),
        (byte)(from.Blue + (to.Blue - from.Blue) * share));
}
