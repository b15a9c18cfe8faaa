using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What views do with references that a template may leave empty.</summary>
public static class UIExtensions
{
    public static void SetActiveSafety(this SceneObject? target, bool active)
    {
        if (target.Exists()) target.SetActive(active);
    }

    public static void SetActiveSafety(this Component? component, bool active)
    {
        if (component.Exists()) component.Object.SetActive(active);
    }

    public static void SetButtonInteractableSafety(this Control? button, bool active)
    {
        if (button.Exists()) button.IsInteractable = active;
    }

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

/// <summary>Beside a tile: wants to know of clicks, also of those on a locked one.</summary>
public interface ILockedTileClickHandler
{
    void OnClick(bool isLocked);
}

public static class UIClickHelper
{
    public static void NotifyTileClicked(SceneObject root, bool isLocked) => root.Get<ILockedTileClickHandler>()?.OnClick(isLocked);
}
