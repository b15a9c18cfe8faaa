using Vantra;

namespace QVX.UI;

/// <summary>How often the blurred background of a screen is rendered.</summary>
public enum BlurQuality
{
    Disabled = 0,

    /// <summary>Once, in the moment when the screen opens.</summary>
    OneFrameOnly = 1,
    Always = 2,
}

/// <summary>What the blurred background of a screen needs from the stack of open screens.</summary>
public interface IBlurStack
{
    BlurQuality BlurUIQuality { get; }

    /// <summary>Layer of the screens in front of the blurred picture.</summary>
    int BlurLayer { get; }

    /// <summary>Index of the topmost screen with a blurred background; negative if there is none.</summary>
    int CurrentBlurInStackIndex { get; }

    /// <summary>Returns the index of a screen, or -1 if it is not in the stack.</summary>
    int GetInStackIndex(ScreenBlurController screen);

    /// <summary>Draws the screens behind the blurred one over the target's contents, or also the blurred one itself.</summary>
    void RenderBlurUI(RenderTarget rt, bool renderAll);
}
