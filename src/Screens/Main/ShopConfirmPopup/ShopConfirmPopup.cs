using Vantra;

namespace QVX.UI;

/// <summary>Sells tickets, gems and single things.</summary>
public sealed class ShopConfirmPopup : ScreenPresenter<ShopConfirmPopup, ShopItemModel, ShopConfirmPopupView, ShopConfirmPopupPresenter>
{
    public static void Show(ShopItemModel model, Action<ShopItemModel>? buyItemCallback)
    {
        GetPresenter().Setup(model, buyItemCallback);
        Open().Forget();
    }

    protected override Task AsyncActivate() => RepaintAsyncTask();

    [Address("Screens/ShopConfirmPopup")]
    private static SceneObject Template() => new ShopConfirmPopup { Options = { OpenAsPopup = true } }.Build(new ShopConfirmPopupView());
}
