using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The view of a popup that sells something. It stays open until the purchase has ended if the player should see what they got.</summary>
public abstract class PurchaseView : ScreenView<ShopItemModel, ShopConfirmPopupPresenter>
{
    private readonly ShopItemModel _itemModel = new();

    /// <summary>Derived classes place these parts.</summary>
    protected RawImage Image { get; } = new();
    protected SceneObject ImagePreloader { get; } = new("waiting", active: false) { new LoadingIndicator() };
    protected PurchaseFooter Foot { get; } = new();
    protected Button CloseButton { get; } = new();

    /// <summary>Whether a payment is pending; until it ends, the popup cannot be closed.</summary>
    public bool IsBuying { get; private set; }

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
        if (StaysUntilBought) ActivateBuyState(true);
        Presenter.OnBuyButtonClick(_itemModel);
        if (!StaysUntilBought) Close();
    }

    public void OnCloseButtonClick() => Close();

    public void ActivateBuyState(bool isActive)
    {
        IsBuying = isActive;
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
        if (StaysUntilBought) ShopService.OnPurchaseCompleted += OnPurchaseCompleted;
        UserInterface.Current.Select(Presenter.Model.IsCostly ? CloseButton : Foot.BuyButton);
    }

    protected override void OnDisable()
    {
        if (StaysUntilBought) ShopService.OnPurchaseCompleted -= OnPurchaseCompleted;
    }

    private void OnPurchaseCompleted(bool purchaseResult, IssuedInventory? issuedInventory)
    {
        IsBuying = false;
        Close();
        if (purchaseResult && issuedInventory is { IsValid: true }) SpecialRewardsPopup.Open(issuedInventory, null);
    }
}
