using System.Diagnostics.CodeAnalysis;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Gives controls their action where they stand: <code>new SceneObject("race") { place, _race.AddClick(presenter.OnStartRace) }</code></summary>
public static class ButtonExtensions
{
    /// <summary>Makes this the one action that code has given the button. One that a template has left out is passed over.</summary>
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
