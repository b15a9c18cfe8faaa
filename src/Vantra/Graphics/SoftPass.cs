using System.Numerics;

namespace Vantra;

/// <summary>
/// Soft things that fill the picture many times over, like smoke, are drawn in half the size and then laid over it; where a
/// camera takes several samples a pixel, in its size with one. What stands in front of them hides them there as well.
/// </summary>
internal sealed class SoftPass(RenderWorld world)
{
    /// <summary>Fewer copies cost less than the pass itself.</summary>
    private const int LeastCopies = 24;

    /// <summary>The first cameras draw so in any case: a driver builds programs when they are first used, and that shall be while a scene loads.</summary>
    private const int FirstUses = 4;

    /// <summary>A window that is drawn larger leaves many behind.</summary>
    private const int MostPictures = 4;

    private readonly Dictionary<(int Width, int Height, int Samples), RenderTarget> _pictures = [];
    private Material? _over;
    private RenderTarget? _camera, _picture;
    private int _uses;
    private bool _isImpossible;

    public bool IsActive => _picture is not null;

    /// <summary>Whether the camera's soft things go into the small picture from now on.</summary>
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
            // A device does not put samples together and make the picture smaller at once.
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
