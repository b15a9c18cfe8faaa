using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells bundles, boxes, tickets and gems: two presses, and the second always shows what one gets and what it costs.</summary>
public sealed class ShopScreen : ScreenPresenter<ShopScreen, ShopScreenModel, ShopScreenView, ShopScreenPresenter>
{
    /// <summary>While something else loads that the player has asked for.</summary>
    public void ActivatePreloader(bool isActive) => View!.ActivatePreloader(isActive);

    protected override void OnWake()
    {
        Presenter.Setup(this);
        View!.Begin();
    }

    protected override void OnEnable()
    {
        View!.ResetToggles();
        Presenter.OnOpened();
        base.OnEnable();
    }

    [Address("Screens/ShopScreen")]
    private static SceneObject Template() => new ShopScreen().Build(new ShopScreenView());
}
