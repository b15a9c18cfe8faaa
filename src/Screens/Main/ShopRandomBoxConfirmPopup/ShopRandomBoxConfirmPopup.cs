using Vantra;

namespace QVX.UI;

/// <summary>Sells a box, and tells first what may be in it and how likely that is.</summary>
public sealed class ShopRandomBoxConfirmPopup : ScreenPresenter<ShopRandomBoxConfirmPopup, ShopItemModel, ShopRandomBoxConfirmPopupView, ShopConfirmPopupPresenter>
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

    [Address("Screens/ShopRandomBoxConfirmPopup")]
    private static SceneObject Template() => new ShopRandomBoxConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ShopRandomBoxConfirmPopupView());
}
