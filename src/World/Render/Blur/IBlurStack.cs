using Vantra;

namespace QVX.UI;

/// <summary>How often the blurred ground of a screen is drawn.</summary>
public enum BlurQuality
{
    Disabled = 0,

    /// <summary>Once, in the moment when the screen opens.</summary>
    OneFrameOnly = 1,
    Always = 2,
}

/// <summary>What the blurred ground of a screen needs of the stack of open screens.</summary>
public interface IBlurStack
{
    BlurQuality BlurUIQuality { get; }

    /// <summary>The layer of the screens that stand before the blurred picture.</summary>
    int BlurLayer { get; }

    /// <summary>Place of the topmost screen with a blurred ground; below 0 when there is none.</summary>
    int CurrentBlurInStackIndex { get; }

    /// <summary>-1 for a screen that is not in the stack.</summary>
    int GetInStackIndex(ScreenBlurController screen);

    /// <summary>Draws the interface behind the blurred screen, or with it, over what the target holds.</summary>
    void RenderBlurUI(RenderTarget rt, bool renderAll);
}
