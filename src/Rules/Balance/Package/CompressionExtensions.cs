using System.IO.Compression;

namespace QVX.SerializationData.Balance;

/// <summary>
/// Compresses and decompresses packages. A package is a gzip archive or an
/// uncompressed document, which is detected from its first bytes.
/// </summary>
public static class CompressionExtensions
{
    private const int MinArchiveBytes = 11;

    /// <summary>The game's own packages decompress to a few megabytes. Without a limit, a forged one of 15 MB could exhaust the memory.</summary>
    private const int MaxUnpackedBytes = 64 << 20;

    /// <summary>Whether the stream is a gzip archive. Moves it to its start, unless it is too short to be an archive.</summary>
    public static bool IsCompressed(this Stream stream)
    {
        if (stream.Length < MinArchiveBytes) return false;

        stream.Position = 0;
        var isArchive = stream.ReadByte() == 0x1F && stream.ReadByte() == 0x8B && stream.ReadByte() == 0x08;
        stream.Position = 0;
        return isArchive;
    }

    public static byte[] Decompress(this Stream stream)
    {
        using var output = new MemoryStream();
        if (stream.IsCompressed())
        {
            using var archive = new GZipStream(stream, CompressionMode.Decompress, leaveOpen: true);
            var part = new byte[1 << 16];
            for (int read; (read = archive.Read(part)) > 0;)
            {
                if (output.Length + read > MaxUnpackedBytes) throw new InvalidDataException($"The archive unpacks to more than {MaxUnpackedBytes >> 20} MB");
                output.Write(part, 0, read);
            }
        }
        else
        {
            stream.CopyTo(output);
        }
        return output.ToArray();
    }

    public static byte[] Decompress(this byte[] bytes) => new MemoryStream(bytes, writable: false).Decompress();

    public static byte[] Compress(this byte[] bytes, bool predicate = true)
    {
        if (!predicate) return bytes;
        using var output = new MemoryStream();
        using (var archive = new GZipStream(output, CompressionLevel.Optimal)) archive.Write(bytes);
        return output.ToArray();
    }
}
