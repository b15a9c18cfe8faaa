using System.Globalization;

namespace Vantra;

/// <summary>
/// Red, green, blue and alpha as floats, not clamped: 4/3 is legal, since lights may be brighter than white.
/// </summary>
public struct Color(float r, float g, float b, float a = 1) : IEquatable<Color>
{
    private const float Tolerance = .00001f;

    public float R = r, G = g, B = b, A = a;

    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Red => new(1, 0, 0);
    public static Color Clear => default;

    /// <summary>Returns the same colour with another opacity.</summary>
    public readonly Color WithAlpha(float alpha) => new(R, G, B, alpha);

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <param name="text">RRGGBB or RRGGBBAA, with or without a leading #.</param>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.StartsWith("#")) text = text[1..];
        if (text.Length is not (6 or 8) ||
            !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        if (text.Length == 6) value = value << 8 | 255;
        color = FromBytes((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    /// <summary>For colours written in code: <c>Color.Parse("#1E2430")</c>.</summary>
    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is not a colour");

    /// <param name="hue">0 to 1, once round the circle.</param>
    public static Color FromHsv(float hue, float saturation, float value, float alpha = 1)
    {
        return new(Channel(5), Channel(3), Channel(1), alpha);

        float Channel(int n)
        {
            var k = Maths.Repeat(n + hue * 6, 6);
            return value - value * saturation * Math.Clamp(MathF.Min(k, 4 - k), 0, 1);
        }
    }

    /// <summary>Returns hue (0 to 1; 0 for greys), saturation and value.</summary>
    public readonly (float Hue, float Saturation, float Value) ToHsv()
    {
        var max = MathF.Max(R, MathF.Max(G, B));
        var range = max - MathF.Min(R, MathF.Min(G, B));
        if (range == 0) return (0, 0, max);
        var hue = max == R ? (G - B) / range : max == G ? 2 + (B - R) / range : 4 + (R - G) / range;
        return (Maths.Repeat(hue / 6, 1), max == 0 ? 0 : range / max, max);
    }

    /// <summary>Returns the clamped 8-bit channels as 0xRRGGBBAA.</summary>
    public readonly uint ToRgba32()
    {
        return Byte(R) << 24 | Byte(G) << 16 | Byte(B) << 8 | Byte(A);

        static uint Byte(float channel) => (uint)(Math.Clamp(channel, 0, 1) * 255 + .5f);
    }

    public readonly string ToHex() => $"#{ToRgba32():X8}";

    public static Color Lerp(Color from, Color to, float share) => LerpUnclamped(from, to, Math.Clamp(share, 0, 1));

    public static Color LerpUnclamped(Color from, Color to, float share) => from + (to - from) * share;

    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    public static Color operator -(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);
    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    public static Color operator *(Color a, float factor) => new(a.R * factor, a.G * factor, a.B * factor, a.A * factor);

    /// <summary>Equal within 0.00001 per channel; <see cref="Equals(Color)"/> is exact, as dictionary keys require.</summary>
    public static bool operator ==(Color a, Color b) =>
        MathF.Abs(a.R - b.R) < Tolerance && MathF.Abs(a.G - b.G) < Tolerance &&
        MathF.Abs(a.B - b.B) < Tolerance && MathF.Abs(a.A - b.A) < Tolerance;

    public static bool operator !=(Color a, Color b) => !(a == b);

    public readonly bool Equals(Color other) => R == other.R && G == other.G && B == other.B && A == other.A;
    public override readonly bool Equals(object? obj) => obj is Color other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(R, G, B, A);

    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"({R:0.###}, {G:0.###}, {B:0.###}, {A:0.###})");
}
