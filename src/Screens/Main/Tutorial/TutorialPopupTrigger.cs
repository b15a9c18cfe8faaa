using QVX.UI;
using QVX.UI.Tutorial;
using Vantra;

namespace QVX.Tutorial;

/// <summary>A milestone, in a popup.</summary>
public sealed class TutorialPopupTrigger : TutorialTrigger
{
    [Authored] public TutorialPopup.Tutorial TutorialPopupContent { get; init; }

    protected override async Task ExecuteInternal()
    {
        // Between two screens a popup would be lost: the step waits for a better moment.
        if (!Screens.IsInputEnabled) return;
        await TutorialPopup.OpenTutorial(TutorialPopupContent);
        CompleteStep(); // who has seen it has seen it, also if the game ends before he goes on
        await Wait.Until(static () => !Screens.IsInStack<TutorialPopup>() && !TutorialPopup.Screen.IsActive, Lifetime);
    }
}
