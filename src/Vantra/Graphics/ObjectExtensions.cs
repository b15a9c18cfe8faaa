using System.Numerics;
using Vantra.Ui;

namespace Vantra;

// Pictures as code reads them, wherever they are.
public static partial class ObjectExtensions
{
    /// <summary>Takes what a target shows, and its size.</summary>
    public static void CopyTo(this RenderTarget renderTexture, Texture2D texture) => texture.Read(renderTexture);

    /// <summary>A copy whose pixels can be read and changed.</summary>
    public static Texture2D CreateReadableTexture(this Texture texture)
    {
        var copy = new Texture2D(texture.Width, texture.Height) { Name = texture.Name };
        if (texture is Texture2D source) source.Pixels.CopyTo(copy.Pixels);
        else copy.Read((RenderTarget)texture);
        return copy;
    }

    /// <summary>Red, green, blue, alpha by rows from the bottom.</summary>
    public static byte[] ForceGetPixels32(this Texture texture) => Read(texture, static readable => readable.Pixels.ToArray());

    public static Color[] ForceGetPixels(this Texture texture) =>
        [.. texture.ForceGetPixels32().Chunk(4).Select(static pixel => Color.FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]))];

    public static byte[] ForceEncodeToPNG(this Texture texture) => Read(texture, static readable => readable.EncodePng());

    // Our space does not turn with the screen.
    public static Matrix4x4 GetProjectionMatrixWithoutOrientation(this Camera camera) => camera.Projection;
    public static void SetProjectionMatrixWithoutOrientation(this Camera camera, Matrix4x4 matrix) => camera.Projection = matrix;

    private static T Read<T>(Texture texture, Func<Texture2D, T> read)
    {
        if (texture is Texture2D readable) return read(readable);
        var copy = texture.CreateReadableTexture();
        try { return read(copy); }
        finally { copy.DestroyNow(); }
    }
}
