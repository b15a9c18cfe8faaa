using Vantra;

namespace QVX.UI;

/// <summary>What the blurred ground of a screen needs of the stack of open screens.</summary>
public interface IBlurStack
{
    bool IsBlurDisabled { get; }

    /// <summary>A slow machine keeps the picture of the moment when the screen opened.</summary>
    bool BlursOneFrameOnly { get; }

    /// <summary>The layer of the screens that stand before the blurred picture.</summary>
    int BlurLayer { get; }

    /// <summary>Place of the topmost screen with a blurred ground; below 0 when there is none.</summary>
    int CurrentBlurInStackIndex { get; }

    /// <summary>-1 for a screen that is not in the stack.</summary>
    int GetInStackIndex(ScreenBlurController screen);

    /// <summary>Draws the interface behind the blurred screen, or with it, over what the target holds.</summary>
    void RenderBlurUI(RenderTarget rt, bool renderAll);
}
