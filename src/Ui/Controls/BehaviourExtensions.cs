using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Extensions for optional parts of a template, which may be null.</summary>
public static class BehaviourExtensions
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
}
