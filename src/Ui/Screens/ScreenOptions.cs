using Vantra;

namespace QVX.UI;

public abstract partial class BaseScreen
{
    /// <summary>How a screen stands among the others; its template sets them, an opening may change them.</summary>
    [Authored]
    public sealed class ScreenOptions
    {
        /// <summary>Stands on a canvas of its own, above all others.</summary>
        public bool DontCreateInTheStack { get; set; }

        /// <summary>Stays visible when a screen is opened over it.</summary>
        public bool DontHideInTheStack { get; set; }

        /// <summary>The screen below goes when this one is there, not before: the place behind both is never seen alone.</summary>
        public bool CoversFirst { get; set; }

        /// <summary>Presses count while the screen is still coming.</summary>
        public bool DontBlockInputOnShowAnimation { get; set; }

        /// <summary>Opens over the top screen without asking or hiding it.</summary>
        public bool OpenAsPopup { get; set; }

        /// <summary>The back key does nothing.</summary>
        public bool DontProceedBackButton { get; set; }

        /// <summary>The 3D scene that belongs behind the screen; empty for none.</summary>
        public string AdditiveScene { get; set; } = "";
    }
}
