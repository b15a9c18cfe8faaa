using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A popup that sells something, and stays until it is bought if the player should see what came out.</summary>
public abstract class PurchaseView : ScreenView<ShopItemModel, ShopConfirmPopupPresenter>
{
    private readonly ShopItemModel _itemModel = new();

    /// <summary>The popups place them.</summary>
    protected RawImage Image { get; } = new();
    protected SceneObject ImagePreloader { get; } = new("waiting", active: false) { new Waiting() };
    protected PurchaseFoot Foot { get; } = new();
    protected Button CloseButton { get; } = new();

    /// <summary>It may not be left now: somebody has paid.</summary>
    public bool IsBuying { get; private set; }

    /// <summary>Off for what goes straight into the purse.</summary>
    protected virtual bool StaysUntilBought => true;

    protected override void OnWake()
    {
        Foot.BuyButton.AddClick(OnBuyButtonClick);
        CloseButton.AddClick(OnCloseButtonClick);
    }

    public override void Repaint(ShopItemModel model)
    {
        if (_itemModel.ImageUrl != model.ImageUrl || !Image.Object.ActiveSelf) Image.LoadFromRemote(model.ImageUrl ?? "", ImagePreloader).Forget();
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

    /// <summary>What is bought while the game is tried out goes with the trial.</summary>
    protected static SceneObject BuildWipeMessage() =>
        new("wipe", active: false) { new Label { Role = Style.Body, Color = Style.Wait, Wraps = true }, new Localized("lbl_shop_test") };

    protected override void OnEnable()
    {
        ActivateBuyState(false);
        if (StaysUntilBought) ShopService.OnPurchaseCompleted += OnPurchaseCompleted;
        Interface.Current.Select(Presenter.Model.IsCostly ? CloseButton : Foot.BuyButton);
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
