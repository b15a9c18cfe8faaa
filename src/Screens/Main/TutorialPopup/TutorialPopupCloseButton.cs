using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Makes a button close the popup of the tutorial.</summary>
public sealed class TutorialPopupCloseButton : UiComponent
{
    protected override void OnWake() => Get<Button>()!.SetAction(OnClose);

    private static void OnClose()
    {
        if (Screens.CurrentScreen is TutorialPopup) TutorialPopup.CloseTutorial();
    }
}
