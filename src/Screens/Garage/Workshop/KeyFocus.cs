using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Whoever plays with keys always has something to press.</summary>
internal static class KeyFocus
{
    /// <summary>
    /// Moves to the main control when the one that had the focus has gone. After each repaint. A second press that comes too
    /// quickly was meant for the one before.
    /// </summary>
    public static void Keep(BaseScreen screen, Control? main)
    {
        var keys = Interface.Current;
        if (main is null || Screens.CurrentScreen != screen || !screen.IsActive) return;
        if (keys.Selected.Exists() && keys.Selected.Object.ActiveInHierarchy && keys.Selected.IsUsable) return;
        if (main is Button button) button.Rest();
        keys.Select(main);
    }
}
