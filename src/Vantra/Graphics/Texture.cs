using Silk.NET.OpenGL;

namespace Vantra;

public enum TextureFilter
{
    Point,
    Bilinear,
}

public enum TextureWrap
{
    Clamp,
    Repeat,
}

/// <summary>A picture that shaders read. v = 0 and row 0 are its lower edge.</summary>
public abstract class Texture : DeviceObject
{
    private (TextureFilter, TextureWrap, float)? _applied;

    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>May change between two draws of one frame.</summary>
    public TextureFilter Filter { get; set; } = TextureFilter.Bilinear;
    public TextureWrap Wrap { get; set; } = TextureWrap.Clamp;

    /// <summary>Samples along a slanting surface; 1 for no anisotropic filtering.</summary>
    public float Anisotropy { get; set; } = 1;

    internal abstract bool HasMipmaps { get; }

    /// <summary>Uploads or resolves what has changed, and returns the device's number of the texture.</summary>
    private protected abstract uint Prepare(GraphicsDevice device);

    /// <summary>Returns the device's number of the texture, for the interface, which draws textures itself.</summary>
    internal uint HandleFor(GraphicsDevice device) => Prepare(device);

    internal void Bind(GraphicsDevice device)
    {
        var gl = device.Gl;
        var handle = Prepare(device);
        gl.BindTexture(TextureTarget.Texture2D, handle);
        if (_applied == (Filter, Wrap, Anisotropy)) return;
        _applied = (Filter, Wrap, Anisotropy);

        var point = Filter == TextureFilter.Point;
        var far = HasMipmaps ? point ? GLEnum.NearestMipmapNearest : GLEnum.LinearMipmapLinear : point ? GLEnum.Nearest : GLEnum.Linear;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)(point ? GLEnum.Nearest : GLEnum.Linear));
        var edge = (int)(Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, edge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, edge);
        if (HasMipmaps) gl.TexParameter(TextureTarget.Texture2D, (TextureParameterName)GLEnum.TextureMaxAnisotropy, Math.Min(Anisotropy, device.MostAnisotropy));
    }

    /// <summary>Causes the parameters to be set again, since a new device texture starts with its own.</summary>
    private protected void ForgetParameters() => _applied = null;
}
