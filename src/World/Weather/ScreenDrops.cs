using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Draws drops on the lens, over the finished picture and under the interface. Each shows the camera's picture turned by 180°.</summary>
internal sealed class ScreenDrops : Component
{
    private static readonly PropertyId LensId = "_Lens";

    private readonly Material _material = new("World/LensDrops");
    private Mesh? _mesh;

    protected override void OnEnable() => Camera.Rendered += Draw;
    protected override void OnDisable() => Camera.Rendered -= Draw;

    protected override void OnDestroy()
    {
        _mesh?.DestroyNow();
        _material.DestroyNow();
    }

    /// <summary>Draws after the post-processor, which finishes the picture in the same event and subscribed earlier.</summary>
    private void Draw(Camera camera)
    {
        if (GraphicsController.ActiveInstance is not { } graphics || camera != graphics.QuadCamera || graphics.MainCamera.Target is not { } picture) return;
        _material.Values.Set(Snid.VtxTransform, GpuInfo.GetTexScaleOffset(isRenderToBackbuffer: true));
        _material.Values.Set(LensId, new Vector4(picture.Width / (float)picture.Height, (float)(GameTime.Now % 6000), 0, 0));
        MaterialSetupUtils.SetTexture(_material, Snid.MainTex, picture, TextureFilter.Bilinear);
        Graphics.DrawNow(_mesh ??= FullscreenTriangle.Create("lens"), Matrix4x4.Identity, _material);
    }
}
