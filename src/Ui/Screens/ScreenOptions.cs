using Vantra;

namespace QVX.UI;

public abstract partial class BaseScreen
{
    /// <summary>How a screen behaves in the stack. Set by its template; the code that opens it may change them.</summary>
    [Authored]
    public sealed class ScreenOptions
    {
        /// <summary>Shows the screen above the stack, not in it: the player goes on using the page below. For messages and decoration.</summary>
        public bool DontCreateInTheStack { get; set; }

        /// <summary>Stays visible when a screen is opened over it.</summary>
        public bool DontHideInTheStack { get; set; }

        /// <summary>Hides the screen below only after this one is shown, so that the scene behind them is never visible alone.</summary>
        public bool CoversFirst { get; set; }

        /// <summary>Accepts input while the screen is still appearing.</summary>
        public bool DontBlockInputOnShowAnimation { get; set; }

        /// <summary>Opens over the top screen without asking or hiding it.</summary>
        public bool OpenAsPopup { get; set; }

        /// <summary>The back key does nothing.</summary>
        public bool DontProceedBackButton { get; set; }

        /// <summary>The 3D scene that belongs behind the screen; empty for none.</summary>
        public string AdditiveScene { get; set; } = "";
    }
}
