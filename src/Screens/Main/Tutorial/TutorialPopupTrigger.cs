using QVX.UI;
using QVX.UI.Tutorial;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Shows a milestone of the tutorial in a popup.</summary>
public sealed class TutorialPopupTrigger : TutorialTrigger
{
    [Authored] public TutorialPopup.Tutorial TutorialPopupContent { get; init; }

    protected override async Task ExecuteInternal()
    {
        // Between two screens a popup would be lost: the step waits for a better moment.
        if (!Screens.IsInputEnabled) return;
        await TutorialPopup.OpenTutorial(TutorialPopupContent);
        CompleteStep(); // it counts as seen, even if the game is closed while it is open
        await Wait.Until(static () => !Screens.IsInStack<TutorialPopup>() && !TutorialPopup.Screen.IsActive, Lifetime);
    }
}
