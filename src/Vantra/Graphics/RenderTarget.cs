using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>
/// A texture that is drawn into: 8-bit red, green, blue and alpha without any conversion, since alpha carries data.
/// With several samples a pixel it is resolved before a shader reads it.
/// </summary>
public sealed class RenderTarget : Texture
{
    private uint _texture, _frame, _samplesFrame, _samplesColor, _depth;
    private bool _resolved = true;

    /// <param name="depthBits">0, 16 or 24.</param>
    /// <param name="samples">1, 2 or 4.</param>
    public RenderTarget(string name, int width, int height, int depthBits = 0, int samples = 1)
    {
        Name = name;
        Width = Math.Max(width, 1);
        Height = Math.Max(height, 1);
        DepthBits = depthBits;
        Samples = samples;
    }

    public int DepthBits { get; }
    public int Samples { get; }

    /// <summary>Whether depth is stored in the screen's format: it can only be copied between targets with the same format.</summary>
    internal bool HasStencil { get; init; }

    internal override bool HasMipmaps => false;

    /// <summary>Returns the framebuffer for drawing.</summary>
    internal uint BeginDrawing(GraphicsDevice device)
    {
        Create(device);
        _resolved = Samples == 1;
        return Samples == 1 ? _frame : _samplesFrame;
    }

    /// <summary>Returns the framebuffer that holds the resolved picture.</summary>
    internal uint BeginReading(GraphicsDevice device)
    {
        Prepare(device);
        return _frame;
    }

    /// <summary>Returns the texture itself, for a framebuffer with two colour attachments.</summary>
    internal uint ColorHandle(GraphicsDevice device)
    {
        Create(device);
        return _texture;
    }

    private protected override uint Prepare(GraphicsDevice device)
    {
        Create(device);
        if (_resolved) return _texture;
        _resolved = true;
        var gl = device.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _samplesFrame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _frame);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        device.RestoreTargets();
        return _texture;
    }

    private unsafe void Create(GraphicsDevice device)
    {
        if (!AttachTo(device)) return;
        var gl = device.Gl;
        ForgetParameters();
        var (width, height) = ((uint)Width, (uint)Height);

        _texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, width, height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, _texture, 0);

        if (Samples > 1)
        {
            _samplesFrame = gl.GenFramebuffer();
            _samplesColor = gl.GenRenderbuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _samplesFrame);
            Attach(_samplesColor, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        }
        if (DepthBits > 0)
        {
            _depth = gl.GenRenderbuffer();
            Attach(_depth, HasStencil ? InternalFormat.Depth24Stencil8 : DepthBits > 16 ? InternalFormat.DepthComponent24 : InternalFormat.DepthComponent16,
                HasStencil ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.DepthAttachment);
        }
        device.RestoreTargets();

        void Attach(uint buffer, InternalFormat format, FramebufferAttachment place)
        {
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, Samples > 1 ? (uint)Samples : 0, format, width, height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        }
    }

    protected override void OnDestroyed()
    {
        if (Device is not { Gl: var gl }) return;
        gl.DeleteTexture(_texture);
        gl.DeleteFramebuffer(_frame);
        if (_samplesFrame != 0) gl.DeleteFramebuffer(_samplesFrame);
        if (_samplesColor != 0) gl.DeleteRenderbuffer(_samplesColor);
        if (_depth != 0) gl.DeleteRenderbuffer(_depth);
    }
}
