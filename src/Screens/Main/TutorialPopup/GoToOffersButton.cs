using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Makes a button lead from the tutorial's popup to the shop.</summary>
public sealed class GoToOffersButton : UiComponent
{
    protected override void OnWake() => Get<Button>()!.SetAction(() => GoToOffers().Forget());

    private static async Task GoToOffers()
    {
        if (Screens.CurrentScreen is not TutorialPopup) return;
        await TutorialPopup.Close();
        await Services.Navigator.ToShop();
    }
}
