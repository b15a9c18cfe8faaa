using Server.Data.Orvane;
using Vantra;

namespace QVX.UI;

/// <summary>Shows an offer with its contents and sells it. It cannot be closed while a payment is pending.</summary>
public abstract class PurchasePopup<TScreen, TView> : ScreenPresenter<TScreen, ShopItemModel, TView, ShopConfirmPopupPresenter>
    where TScreen : PurchasePopup<TScreen, TView>
    where TView : PurchaseView
{
    private const double LongestWait = .5;

    /// <param name="buyItemCallback">Returns what was granted once the purchase has ended, or null.</param>
    public static void Show(ShopItemModel model, Func<ShopItemModel, Task<IssuedInventory?>>? buyItemCallback)
    {
        GetPresenter().Setup(model, buyItemCallback);
        Open().Forget();
    }

    /// <summary>Whether to load and list what the offer contains.</summary>
    protected virtual bool ListsContents => true;

    public override Task<bool> CanHide() => Task.FromResult(!View!.IsBuying);

    /// <summary>Waits a moment for the contents. With a slow connection they appear later, because input is disabled until the popup is shown.</summary>
    protected override async Task AsyncActivate()
    {
        var (contents, latest) = (ListsContents ? LoadContents() : Task.CompletedTask, GameTime.UnscaledNow + LongestWait);
        await Wait.Until(() => contents.IsCompleted || GameTime.UnscaledNow >= latest);
        await base.AsyncActivate();
    }

    private async Task LoadContents()
    {
        await Presenter.LoadContents();
        StartRepaintAsync();
    }
}
