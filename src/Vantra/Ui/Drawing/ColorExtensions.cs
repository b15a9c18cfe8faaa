using SkiaSharp;

namespace Vantra.Ui;

public static class ColorExtensions
{
    /// <summary>Clamps to 8 bits per channel.</summary>
    public static SKColor ToSkia(this Color color, float opacity = 1)
    {
        return new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A * opacity));

        static byte Byte(float channel) => (byte)(Math.Clamp(channel, 0, 1) * 255 + .5f);
    }
}
