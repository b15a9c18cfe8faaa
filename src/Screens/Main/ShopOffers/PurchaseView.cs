using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The view of a popup that sells something. It stays open until the purchase has ended if the player should see what they got.</summary>
public abstract class PurchaseView : ScreenView<ShopItemModel, ShopConfirmPopupPresenter>
{
    private readonly ShopItemModel _itemModel = new();

    /// <summary>The purchase that was started here and is still running.</summary>
    private Task? _purchase;

    /// <summary>Derived classes place these parts.</summary>
    protected RawImage Image { get; } = new();
    protected SceneObject ImagePreloader { get; } = new("waiting", active: false) { new LoadingIndicator() };
    protected PurchaseFooter Foot { get; } = new();
    protected Button CloseButton { get; } = new();

    /// <summary>Whether a payment is pending; until it ends, the popup cannot be closed.</summary>
    public bool IsBuying => _purchase is not null;

    /// <summary>False for what is simply added to the player's inventory.</summary>
    protected virtual bool StaysUntilBought => true;

    protected override void OnWake()
    {
        Foot.BuyButton.AddClick(OnBuyButtonClick);
        CloseButton.AddClick(OnCloseButtonClick);
    }

    public override void Repaint(ShopItemModel model)
    {
        if (_itemModel.ImageUrl != model.ImageUrl || !Image.Object.ActiveSelf)
        {
            (Image.Texture, Image.Sprite) = (null, null); // otherwise the last offer's picture would stay if this one fails to load
            Image.LoadFromRemote(model.ImageUrl ?? "", ImagePreloader).Forget();
            if (string.IsNullOrEmpty(model.ImageUrl)) ImagePreloader.SetActive(false); // there is nothing to wait for
        }
        _itemModel.CopyFrom(model);
        Foot.Repaint(model);
    }

    public void OnBuyButtonClick()
    {
        var purchase = Presenter.OnBuyButtonClick(_itemModel);
        if (StaysUntilBought) ShowResult(purchase).Forget();
        else Close();
    }

    public void OnCloseButtonClick() => Close();

    public void ActivateBuyState(bool isActive)
    {
        Foot.ActivateBuyState(isActive);
        CloseButton.Object.SetActive(!isActive);
    }

    protected abstract void Close();

    protected static SceneObject BuildPopularBadge() => new("popular", active: false) { Place.At(16, 16, 120, 36), new Badge { Color = Style.Text }, new Localized("lbl_shop_popular") };

    /// <summary>Builds the note that purchases in a test version may be gone in the next one.</summary>
    protected static SceneObject BuildWipeMessage() =>
        new("wipe", active: false) { new Label { Role = Style.Body, Color = Style.Wait, Wraps = true }, new Localized("lbl_shop_test") };

    protected override void OnEnable()
    {
        ActivateBuyState(false);
        UserInterface.Current.Select(Presenter.Model.IsCostly || !Foot.BuyButton.IsInteractable ? CloseButton : Foot.BuyButton);
    }

    protected override void OnDisable() => _purchase = null;

    /// <summary>Waits for this purchase only: others may have been started before it.</summary>
    private async Task ShowResult(Task<IssuedInventory?> purchase)
    {
        _purchase = purchase;
        ActivateBuyState(true);
        var granted = await purchase;
        if (_purchase != purchase) return; // an error has closed the popup
        _purchase = null;
        Close();
        if (granted is { IsValid: true }) SpecialRewardsPopup.Open(granted, null);
    }
}
