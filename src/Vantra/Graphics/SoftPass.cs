using System.Numerics;

namespace Vantra;

/// <summary>
/// Draws soft things that cover the picture many times over, such as smoke, at half the size, and then blends them
/// over it. For a camera with several samples per pixel, they are drawn at full size with one sample. Objects in front
/// of them hide them in both cases.
/// </summary>
internal sealed class SoftPass(RenderWorld world)
{
    /// <summary>With fewer instances, the pass would cost more than it saves.</summary>
    private const int LeastCopies = 24;

    /// <summary>
    /// The first uses happen even with fewer instances: a driver compiles programs at their first use, which
    /// should happen while a scene loads.
    /// </summary>
    private const int FirstUses = 4;

    /// <summary>Resizing the window would otherwise leave many unused ones.</summary>
    private const int MostPictures = 4;

    private readonly Dictionary<(int Width, int Height, int Samples), RenderTarget> _pictures = [];
    private Material? _over;
    private RenderTarget? _camera, _picture;
    private int _uses;
    private bool _isImpossible;

    public bool IsActive => _picture is not null;

    /// <summary>Redirects the following draws to the smaller picture, unless that is not worth it or not possible.</summary>
    public void Begin(GraphicsDevice device, int copies)
    {
        if (_isImpossible || copies < LeastCopies && _uses >= FirstUses || world.Target is { DepthBits: 0 }) return;
        _uses++;
        _camera = world.Target;
        var (width, height) = _camera is null ? Graphics.ScreenSize : (_camera.Width, _camera.Height);
        var key = (width, height, _camera?.Samples ?? 0);
        var isKnown = _pictures.TryGetValue(key, out var picture);
        if (!isKnown)
        {
            device.TakeErrors();
            if (_pictures.Count == MostPictures) Release();
            // OpenGL cannot resolve samples and scale a picture in one copy.
            var part = _camera is { Samples: > 1 } ? 1 : 2;
            picture = _pictures[key] = new("soft", (width + part - 1) / part, (height + part - 1) / part, depthBits: 24) { HasStencil = _camera is null };
        }
        world.SetTargets(picture, null);
        device.Clear(default(Color), depth: false);
        device.CopyDepth(_camera, (width, height), picture!);
        _isImpossible = !isKnown && device.TakeErrors();
        if (_isImpossible) world.SetTargets(_camera, null);
        else _picture = picture;
    }

    public void End()
    {
        if (_picture is not { } picture) return;
        _picture = null;
        world.SetTargets(_camera, null);
        _over ??= new("LaidOver");
        _over.MainTexture = picture;
        world.Draw(Sprites.Quad, 0, Matrix4x4.Identity, _over, 0, null, null, mirrored: false);
    }

    public void Release()
    {
        foreach (var picture in _pictures.Values) picture.DestroyNow();
        _pictures.Clear();
        (_uses, _isImpossible) = (0, false);
    }
}
