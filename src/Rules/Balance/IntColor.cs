/*
 * Holds a colour as red, green and blue and converts it from a packed number and to hexadecimal
 * text: 0xFF8000 gives 255, 128 and 0, then "#FF8000".
 */
namespace QVX.SerializationData.Balance;

/// <summary>A colour of three bytes.</summary>
[QVX.Serialization.Record(QVX.Serialization.RecordModule.Data)]
public sealed class IntColor
{
    public IntColor() { }
    public IntColor(int r, int g, int b) => (R, G, B) = (r, g, b);

    /// <param name="value">0xRRGGBB.</param>
    public IntColor(int value) : this((value >> 16) & 0xFF, (value >> 8) & 0xFF, value & 0xFF) { }

    public int R { get; set; }
    public int G { get; set; }
    public int B { get; set; }

    /// <summary>
    /// X2 pads to two digits but does not cut, so components must lie within 0 to 255 to give six
    /// digits.
    /// </summary>
    public string GetAsSpecialString() => $"#{R:X2}{G:X2}{B:X2}";
}
