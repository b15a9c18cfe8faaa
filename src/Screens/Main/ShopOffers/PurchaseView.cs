using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A popup that sells something, and stays until it is bought if the player should see what came out.</summary>
public abstract class PurchaseView : ScreenView<ShopItemModel>
{
    private ShopConfirmPopupPresenter _presenter = null!;
    private ShopItemModel _itemModel = new();

    [Authored] public required RawImage Image { get; init; }
    [Authored] public required SceneObject ImagePreloader { get; init; }
    [Authored] public required PurchaseFoot Foot { get; init; }
    [Authored] public required Button CloseButton { get; init; }

    /// <summary>It may not be left now: somebody has paid.</summary>
    public bool IsBuying { get; private set; }

    /// <summary>Off for what goes straight into the purse.</summary>
    protected virtual bool StaysUntilBought => true;

    public void Init(ShopConfirmPopupPresenter presenter)
    {
        _presenter = presenter;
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
        _presenter.OnBuyButtonClick(_itemModel);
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

    protected override void OnEnable()
    {
        ActivateBuyState(false);
        if (StaysUntilBought) ShopService.OnPurchaseCompleted += OnPurchaseCompleted;
        GameLoop.Current.Part<Interface>().Select(Foot.BuyButton);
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
