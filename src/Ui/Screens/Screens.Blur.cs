using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

// The screens behind a blurred one are drawn into its blurred picture only.
public sealed partial class Screens : IBlurStack
{
    private readonly int _blurLayer = Layers.Define("UI Blur");

    /// <summary>On low quality, keeps the picture from when the screen opened.</summary>
    BlurQuality IBlurStack.BlurUIQuality => Quality.Level == QualityLevel.Low ? BlurQuality.OneFrameOnly : BlurQuality.Always;

    int IBlurStack.BlurLayer => _blurLayer;
    int IBlurStack.CurrentBlurInStackIndex => State.BlurIndex;

    int IBlurStack.GetInStackIndex(ScreenBlurController screen) =>
        State.Active.FindIndex(active => active.Get<ScreenBlurController>() == screen);

    void IBlurStack.RenderBlurUI(RenderTarget rt, bool renderAll) =>
        InterfacePicture.DrawOver(rt, renderAll ? ~0u : ~Layers.Mask(_blurLayer));

    private void UpdateBlur()
    {
        State.BlurIndex = -1;
        for (var i = 0; i < State.Active.Count; i++)
        {
            var controller = State.Active[i].BlurController;
            controller.StackIndex = i;
            if (controller.HasBlur) State.BlurIndex = i;
        }
        // Until its fade-in ends, the screens behind it are still drawn directly.
        var isCovered = State.BlurIndex >= 0 && State.Active[State.BlurIndex] is { IsActive: true, Planimator: not { Playing: true } };
        UserInterface.Current.Layers = isCovered ? Layers.Mask(_blurLayer) : ~0u;
    }
}
