using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace QVX.BackEnd;

/// <summary>Chance that is the same on every machine and at every look: it follows from names alone.</summary>
internal static class Chance
{
    /// <summary>0 to 1, 1 excluded.</summary>
    public static double Of(params ReadOnlySpan<object?> names)
    {
        var text = new StringBuilder();
        foreach (var name in names) text.Append(text.Length > 0 ? "|" : "").Append(CultureInfo.InvariantCulture, $"{name}");
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString()));
        return (BinaryPrimitives.ReadUInt64LittleEndian(hash) >> 11) / (double)(1UL << 53);
    }
}
