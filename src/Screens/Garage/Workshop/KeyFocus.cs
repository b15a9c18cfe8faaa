using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Whoever plays with keys always has something to press.</summary>
internal static class KeyFocus
{
    /// <summary>Moves to the main control when the one that had the focus has gone. After each repaint.</summary>
    public static void Keep(BaseScreen screen, Control? main)
    {
        var keys = GameLoop.Current.Part<Interface>();
        if (main is null || Screens.CurrentScreen != screen || !screen.IsActive) return;
        if (!keys.Selected.Exists() || !keys.Selected.Object.ActiveInHierarchy || !keys.Selected.IsUsable) keys.Select(main);
    }
}
