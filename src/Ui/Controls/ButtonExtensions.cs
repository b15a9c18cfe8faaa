using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Gives controls that a template may have left out their action.</summary>
public static class ButtonExtensions
{
    /// <summary>Makes this the one action that code has given the button.</summary>
    public static void AddClick(this Button? button, Action action)
    {
        if (button.Exists()) button.SetAction(action);
    }

    /// <inheritdoc cref="AddClick(Button?,Action)"/>
    public static void AddClick(this Toggle? toggle, Action<bool> action)
    {
        if (toggle.Exists()) toggle.SetAction(action);
    }
}
