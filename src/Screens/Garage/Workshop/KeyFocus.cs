using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps the keyboard focus on a control that can be pressed.</summary>
internal static class KeyFocus
{
    /// <summary>
    /// Moves the focus to the main control if the focused one is gone. To be called after each repaint. The button ignores presses
    /// for a moment, because a quick second press was meant for the previous control.
    /// </summary>
    public static void Keep(BaseScreen screen, Control? main)
    {
        var keys = UserInterface.Current;
        if (main is null || Screens.CurrentScreen != screen || !screen.IsActive) return;
        if (keys.Selected.Exists() && keys.Selected.Object.ActiveInHierarchy && keys.Selected.IsUsable) return;
        if (main is Button button) button.IgnorePressesBriefly();
        keys.Select(main);
    }
}
