using Vantra;

namespace QVX.UI;

/// <summary>Sells an offer of the evening, in its own colour.</summary>
public sealed class ShopFeaturedConfirmPopup : ScreenPresenter<ShopFeaturedConfirmPopup, ShopItemModel, ShopFeaturedConfirmPopupView, ShopConfirmPopupPresenter>
{
    public static void Show(ShopItemModel model, Action<ShopItemModel>? buyItemCallback)
    {
        GetPresenter().Setup(model, buyItemCallback);
        Open().Forget();
    }

    public override Task<bool> CanHide() => Task.FromResult(!View!.IsBuying);

    protected override async Task AsyncActivate()
    {
        await Presenter.LoadContents();
        await RepaintAsyncTask();
    }

    [Address("Screens/ShopFeaturedConfirmPopup")]
    private static SceneObject Template() => new ShopFeaturedConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ShopFeaturedConfirmPopupView());
}
