using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>On a button of the lesson: leaves it for the shop.</summary>
public sealed class GoToOffersButton : UiComponent
{
    protected override void OnWake() => Get<Button>()!.SetAction(GoToOffers);

    private static void GoToOffers()
    {
        if (Screens.CurrentScreen is not TutorialPopup) return;
        TutorialPopup.CloseTutorial();
        ShopScreen.Open().Forget();
    }
}
