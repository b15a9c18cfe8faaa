using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Leads to the shop while an offer that a lesson has opened is still to be had.</summary>
public sealed class OffersWidget : UiComponent, IPointerPress
{
    /// <summary>Each names a step of the tutorial and the offer that it opens.</summary>
    [Authored] public string[] OfferKeys { get; init; } = [];

    public static bool GetOfferWasBought(string offerKey) => Services.User.GameContext?.PlayerState.ShopState.LimitedPurchases.Contains(offerKey) == true;

    /// <summary>By the screen that it stands on.</summary>
    public void Repaint() => Object.SetActive(Array.Exists(OfferKeys, key => Services.Tutorial.IsTutorialCompleted(key) && !GetOfferWasBought(key)));

    public void OnPointerDown(PointerEvent eventData) { }

    public void OnPointerUp(PointerEvent eventData) => Services.Ways.ToShop().Forget();
}
