using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Draws screens over a small picture; the screen manager uses it for blurred backgrounds.</summary>
public sealed class InterfacePicture
{
    private RenderTarget? _full;
    private Material? _material;

    /// <param name="layers">Layers whose screens are drawn.</param>
    public static void DrawOver(RenderTarget target, uint layers)
    {
        var own = GameLoop.Current.Part<InterfacePicture>();
        var (width, height) = Graphics.ScreenSize;
        if (!own._full.Exists() || (own._full.Width, own._full.Height) != (width, height))
        {
            RenderTexturesManager.ReleaseRenderTexture(own._full);
            own._full = new("UI", width, height);
        }
        UserInterface.Current.DrawInto(own._full, layers);
        own._material ??= new("Postprocess/SampleOver");
        MaterialSetupUtils.SetTexelSize(own._material, target);
        PostProcessor.Common.BlitOver(target, own._full, own._material);
    }
}
