using System.Diagnostics.CodeAnalysis;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sets the actions of controls inside a template: <c>new SceneObject("race") { place, _race.AddClick(presenter.OnStartRace) }</c></summary>
public static class ButtonExtensions
{
    /// <summary>Sets the button's action, replacing one that was set before. Does nothing for null.</summary>
    [return: NotNullIfNotNull(nameof(button))]
    public static Button? AddClick(this Button? button, Action? action)
    {
        if (button.Exists()) button.SetAction(action);
        return button;
    }

    /// <inheritdoc cref="AddClick(Button?,Action)"/>
    [return: NotNullIfNotNull(nameof(toggle))]
    public static Toggle? AddClick(this Toggle? toggle, Action<bool>? action)
    {
        if (toggle.Exists()) toggle.SetAction(action);
        return toggle;
    }
}
