using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps the keyboard focus on a control that can be pressed.</summary>
public static class KeyFocus
{
    /// <summary>Moves the focus to the main control if no control that can be pressed has it. To be called after each repaint.</summary>
    public static void Keep(BaseScreen screen, Control? main)
    {
        var keys = UserInterface.Current;
        if (main is null || Screens.CurrentScreen != screen || !screen.IsActive || keys.Selected is { IsUsable: true }) return;
        // While a popup is closing, the control that had the focus before it gets it back.
        if (!Screens.IsInputEnabled && screen.TakeSavedSelection() is { } saved) keys.Select(saved);
        else keys.Replace(main);
    }
}
