using Silk.NET.OpenGL;

namespace Vantra;

/// <summary>
/// An OpenGL context and its current state. Meshes, textures and programs remember the device that holds their data, and upload
/// it again when they are used with another one.
/// </summary>
internal sealed class GraphicsDevice(GL gl)
{
    private static readonly Texture2D Black = new(1, 1) { Name = "black" };

    private RenderTarget? _target, _secondTarget;
    private (int Width, int Height) _screenSize;
    private uint _pairFrame;
    private RenderState? _state;
    private bool _mirrored;

    public GL Gl { get; } = gl;

    /// <summary>The game whose thread it belongs to.</summary>
    public GameLoop Loop { get; } = GameLoop.Current;

    /// <summary>
    /// Maximum anisotropy of textures. Software renderers use none (1): each sample costs as much as a whole texture read
    /// there, and a frame would take more than twice as long.
    /// </summary>
    public float MostAnisotropy { get; } = IsSoftware(gl.GetStringS(StringName.Renderer)) ? 1 : gl.GetFloat((GetPName)GLEnum.MaxTextureMaxAnisotropy);

    /// <summary>Records draw calls during a benchmark; otherwise null.</summary>
    public DrawCounter? Counter { get; set; }

    /// <summary>Whether the context is gone, and all its data with it.</summary>
    public bool IsLost { get; set; }

    /// <summary>Resets the state after another library has drawn in this context.</summary>
    public void ResetState()
    {
        _state = null;
        Gl.Disable(EnableCap.ScissorTest);
        Gl.Disable(EnableCap.StencilTest);
        Gl.Disable(EnableCap.FramebufferSrgb);
        Gl.Enable(EnableCap.ProgramPointSize);
        Gl.ColorMask(true, true, true, true);
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        Gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        Gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        for (var unit = 0; unit < 16; unit++) Gl.BindSampler((uint)unit, 0);
        Gl.VertexAttrib4(Mesh.ColorLocation, 1f, 1f, 1f, 1f); // the colour of meshes without colours
        RestoreTargets();
    }

    /// <param name="first">Null for the screen.</param>
    /// <param name="second">A second target of the same size for the same draw calls, without depth.</param>
    public void SetTargets(RenderTarget? first, RenderTarget? second, (int Width, int Height) screenSize)
    {
        (_target, _secondTarget, _screenSize) = (first, second, screenSize);
        RestoreTargets();
    }

    /// <summary>Points the device at the active targets again, after something else was bound.</summary>
    public void RestoreTargets()
    {
        var (width, height) = _target is null ? _screenSize : (_target.Width, _target.Height);
        if (_target is not null && _secondTarget is not null) BindPair(_target, _secondTarget);
        else
        {
            var frame = _target?.BeginDrawing(this) ?? 0;
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        }
        Gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    public void Clear(Color? color, bool depth)
    {
        Gl.DepthMask(true);
        _state = null;
        if (color is { } c) Gl.ClearColor(c.R, c.G, c.B, c.A);
        Counter?.Clear(_target, _target is null ? _screenSize : (_target.Width, _target.Height), depth);
        var parts = (color is null ? 0 : ClearBufferMask.ColorBufferBit) | (depth ? ClearBufferMask.DepthBufferBit : 0);
        if (parts != 0) Gl.Clear(parts);
    }

    /// <summary>
    /// Copies the depth buffer, so that objects in one picture also hide what is drawn into another, smaller one. An OpenGL
    /// error where the depth formats differ.
    /// </summary>
    /// <param name="source">Null for the screen.</param>
    public void CopyDepth(RenderTarget? source, (int Width, int Height) size, RenderTarget target)
    {
        var (from, to) = (source?.BeginDrawing(this) ?? 0, target.BeginDrawing(this)); // on first use, both bind what they create
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        Gl.BlitFramebuffer(0, 0, size.Width, size.Height, 0, 0, target.Width, target.Height, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        RestoreTargets();
    }

    /// <summary>Returns whether an error occurred since the last call. Waits for the driver.</summary>
    public bool TakeErrors()
    {
        const int kinds = 8; // a lost device would report without end
        var count = 0;
        while (count < kinds && Gl.GetError() != GLEnum.NoError) count++;
        return count > 0;
    }

    public void Bind(int unit, Texture? texture)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        texture = texture.Exists() ? texture : Black;
        texture.Bind(this);
        Counter?.Bind(texture);
    }

    public void Apply(in RenderState state, bool mirrored)
    {
        if (_state == state && _mirrored == mirrored) return;
        (_state, _mirrored) = (state, mirrored);

        Switch(EnableCap.CullFace, state.Cull != CullMode.Off);
        Gl.CullFace(state.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
        Gl.FrontFace(mirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        Switch(EnableCap.DepthTest, state.DepthTest);
        Gl.DepthFunc(DepthFunction.Lequal);
        Gl.DepthMask(state.DepthWrite);
        Switch(EnableCap.Blend, state.Blends);
        if (state.Blends)
            Gl.BlendFuncSeparate(RenderState.ToGl(state.Source), RenderState.ToGl(state.Target),
                RenderState.ToGl(state.SourceAlpha), RenderState.ToGl(state.TargetAlpha));
    }

    /// <summary>Reads the pixels of a target (null: the screen) by rows from the bottom.</summary>
    public unsafe void ReadPixels(RenderTarget? source, Span<byte> pixels, int width, int height)
    {
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source?.BeginReading(this) ?? 0);
        fixed (byte* start = pixels)
            Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, start);
        RestoreTargets();
    }

    public long CountSamples(Action draw)
    {
        var counter = new DrawCounter(Gl);
        counter.Begin();
        draw();
        return counter.End();
    }

    private static bool IsSoftware(string renderer) =>
        renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("SwiftShader");

    private void Switch(EnableCap cap, bool on)
    {
        if (on) Gl.Enable(cap);
        else Gl.Disable(cap);
    }

    private void BindPair(RenderTarget first, RenderTarget second)
    {
        var (a, b) = (first.ColorHandle(this), second.ColorHandle(this));
        if (_pairFrame == 0) _pairFrame = Gl.GenFramebuffer();
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _pairFrame);
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, a, 0);
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment1, TextureTarget.Texture2D, b, 0);
        Gl.DrawBuffers([DrawBufferMode.ColorAttachment0, DrawBufferMode.ColorAttachment1]);
    }
}
