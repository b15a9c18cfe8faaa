using System.Numerics;
using Vantra.Ui;

namespace Vantra;

// Access to the pixels of textures, wherever they are stored.
public static partial class ObjectExtensions
{
    /// <summary>Copies the content and the size of a target into a texture.</summary>
    public static void CopyTo(this RenderTarget renderTexture, Texture2D texture) => texture.Read(renderTexture);

    /// <summary>Returns a copy whose pixels can be read and changed.</summary>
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

    // The projection does not rotate with the screen here.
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
