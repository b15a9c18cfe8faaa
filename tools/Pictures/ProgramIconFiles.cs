using System.Buffers.Binary;
using QVX.UI;
using SkiaSharp;

namespace Pictures;

/// <summary>Writes the game's icon in each desktop's format.</summary>
internal static class ProgramIconFiles
{
    private const string Folder = "src/Game/Desktop/";

    private static readonly int[] WindowsSizes = [16, 20, 24, 32, 40, 48, 64, 256];

    // macOS names each size; high-resolution displays have types of their own.
    private static readonly (string Kind, int Size)[] MacSizes =
        [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512), ("ic10", 1024)];

    public static void Save()
    {
        File.WriteAllBytes(Folder + "icon.ico", Windows());
        File.WriteAllBytes(Folder + "Mac/Resources/icon.icns", Mac());
        File.WriteAllBytes(Folder + "Linux/quarter-to-midnight.png", Png(256));
        Console.WriteLine($"Wrote three icons below {Folder}");
    }

    private static byte[] Windows()
    {
        const int head = 6, entry = 16;
        var pictures = Array.ConvertAll(WindowsSizes, size => Png(size));
        using var stream = new MemoryStream();
        using var file = new BinaryWriter(stream);
        file.Write([0, 0, 1, 0, (byte)pictures.Length, 0]);
        var at = head + entry * pictures.Length;
        foreach (var (size, picture) in WindowsSizes.Zip(pictures))
        {
            file.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]); // 256 is written as 0
            file.Write(picture.Length);
            file.Write(at);
            at += picture.Length;
        }
        foreach (var picture in pictures) file.Write(picture);
        return stream.ToArray();
    }

    private static byte[] Mac()
    {
        var pictures = Array.ConvertAll(MacSizes, each => Png(each.Size, margin: .1f));
        using var file = new MemoryStream();
        Write("icns", 8 + pictures.Sum(picture => 8 + picture.Length));
        foreach (var (each, picture) in MacSizes.Zip(pictures))
        {
            Write(each.Kind, 8 + picture.Length);
            file.Write(picture);
        }
        return file.ToArray();

        void Write(string kind, int length)
        {
            Span<byte> number = stackalloc byte[4];
            BinaryPrimitives.WriteInt32BigEndian(number, length);
            file.Write(System.Text.Encoding.ASCII.GetBytes(kind));
            file.Write(number);
        }
    }

    private static byte[] Png(int size, float margin = 0)
    {
        using var image = ProgramIcon.Draw(size, margin);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
