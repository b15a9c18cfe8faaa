/*
 * Softens a mirrored picture in three passes, vertical, horizontal and vertical again, which
 * alternate between two small targets. PlanarReflection creates an instance when its floor is
 * about to be drawn, calls Render after its mirrored camera, and calls Release together with its
 * own texture.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Blurs the reflection as rough wet ground does: far in the vertical direction, a little in the horizontal one. Published as
/// <c>global_ReflectionSmearTex</c>.
/// </summary>
internal sealed class ReflectionBlur
{
    private static readonly PropertyId Published = "global_ReflectionSmearTex", Step = "_Step", MainTex = "_MainTex";

    private readonly Mesh _triangle = FullscreenTriangle.Create("smear");
    private readonly Material _material = new("World/Smear");
    private readonly RenderTarget _picture = RenderTexturesManager.CreateOffscreenRenderTexture("ReflectionSmearRT", .25f, .125f);
    private readonly RenderTarget _intermediate = RenderTexturesManager.CreateOffscreenRenderTexture("ReflectionSmearBetweenRT", .25f, .125f);

    public void Render(RenderTarget mirrored, bool inGarage)
    {
        // Each pass redirects the global target, so the caller's target is kept here and put back
        // afterwards.
        var outer = Graphics.Target;
        var (first, across, last) = inGarage ? (.0028f, .0025f, .0067f) : (.0056f, .0038f, .011f);
        Pass(mirrored, _intermediate, new(0, first));
        Pass(_intermediate, _picture, new(across, 0));
        // Overwrites the first pass's result, which is no longer needed; the finished picture is
        // therefore in _intermediate, not in _picture.
        Pass(_picture, _intermediate, new(0, last));
        Graphics.Target = outer;
        Graphics.Globals.Set(Published, _intermediate);
    }

    /// <summary>
    /// The instance cannot draw after this; its owner drops it and makes a new one.
    /// </summary>
    public void Release()
    {
        RenderTexturesManager.ReleaseRenderTexture(_picture);
        RenderTexturesManager.ReleaseRenderTexture(_intermediate);
        _triangle.DestroyNow();
        _material.DestroyNow();
    }

    private void Pass(RenderTarget from, RenderTarget to, Vector2 step)
    {
        Graphics.Target = to;
        if (AppInfo.IsDevelopment) Graphics.Clear(Color.Red);
        _material.Values.Set(MainTex, from);
        _material.Values.Set(Step, step);
        Graphics.DrawNow(_triangle, Matrix4x4.Identity, _material);
    }
}
