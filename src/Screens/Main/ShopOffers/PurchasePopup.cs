using Vantra;

namespace QVX.UI;

/// <summary>Shows an offer with its contents and sells it. It cannot be closed while a payment is pending.</summary>
public abstract class PurchasePopup<TScreen, TView> : ScreenPresenter<TScreen, ShopItemModel, TView, ShopConfirmPopupPresenter>
    where TScreen : PurchasePopup<TScreen, TView>
    where TView : PurchaseView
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
}
