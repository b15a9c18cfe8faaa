using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Leads to the shop while an offer that the tutorial has introduced is still available.</summary>
public sealed class OffersWidget : UiComponent, IPointerPress
{
    /// <summary>The names of offers, which are also those of the tutorial steps that introduce them.</summary>
    [Authored] public string[] OfferKeys { get; init; } = [];

    public static bool GetOfferWasBought(string offerKey) => Services.User.GameContext?.PlayerState.ShopState.LimitedPurchases.Contains(offerKey) == true;

    /// <summary>Called by the screen that contains the widget.</summary>
    public void Repaint() => Object.SetActive(Array.Exists(OfferKeys, key => Services.Tutorial.IsTutorialCompleted(key) && !GetOfferWasBought(key)));

    public void OnPointerDown(PointerEvent eventData) { }

    public void OnPointerUp(PointerEvent eventData) => Services.Navigator.ToShop().Forget();
}
