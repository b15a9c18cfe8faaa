using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace QVX.BackEnd;

/// <summary>Deterministic random numbers: hashes of names, and so the same on every machine and every call.</summary>
internal static class HashRandom
{
    /// <summary>Returns a number from 0 to 1, 1 excluded.</summary>
    public static double Of(params ReadOnlySpan<object?> names)
    {
        var text = new StringBuilder();
        foreach (var name in names) text.Append(text.Length > 0 ? "|" : "").Append(CultureInfo.InvariantCulture, $"{name}");
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString()));
        return (BinaryPrimitives.ReadUInt64LittleEndian(hash) >> 11) / (double)(1UL << 53);
    }
}
