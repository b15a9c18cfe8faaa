using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class CarCustomizeScreenPresenter : Presenter<CarCustomizeScreenModel>
{
    /// <summary>Answers a pending <see cref="CanHide"/> once the player has decided about the basket.</summary>
    private TaskCompletionSource<bool>? _leaveDecision;

    /// <summary>Whether the car was sold while the screen was open, which then shows no changes any more, not even the basket.</summary>
    private bool IsCarGone => Services.User.GetUserCarByServerId(Model.CarObjectId) is null;

    public void Setup(CarStateObject car, IWorkshopService workshop) => Model.Setup(car, workshop);

    /// <summary>Keeps the basket as it was ordered until the answer arrives, because the car may have its new look before.</summary>
    public override Task UpdateModel()
    {
        if (Model.IsSending) return Task.CompletedTask;
        Model.Update();
        if (Model is { ShopIsVisible: true, IsUiLocked: true, GoodsCart.Count: 0 }) HideShop(mayLeave: true); // the order was placed, but its response was lost
        return Task.CompletedTask;
    }

    /// <summary>Opens the basket if it holds changes. The screen closes after they are bought or discarded, not if the player closes the basket.</summary>
    public Task<bool> CanHide()
    {
        if (Model.IsSending) return Task.FromResult(false);
        if (IsCarGone) return Task.FromResult(true);
        if (Model.ShopIsVisible)
        {
            CloseShop(mayLeave: false);
            return Task.FromResult(false);
        }
        return CheckSave();
    }

    /// <summary>Goes one step back: closes the basket, goes one level up, or leaves the screen.</summary>
    public void OnBackButton()
    {
        if (Model.ShopIsVisible || Model.CustomizePart == CarCustomizePart.None || IsCarGone) Screens.PopScreen();
        else OnInnerBackButton();
    }

    public void OnChangeModifyParts(CarCustomizePart part)
    {
        if (!Model.IsUiLocked) Change(() => Model.SetCustomizePart(part));
        else if (TimersSkipHelper.GetCarHeldSlot(Model.CarObjectId) is { } slot) CustomizeTimerPopup.Open(slot).Forget();
    }

    public void OnSelectGroupBodyKit(CarPart part) => Change(() => Model.SelectBodyKitGroup(part));
    public void OnSelectRimBrand(string brand) => Change(() => Model.SelectRimBrand(brand));
    public void OnSelectBodyKit(CustomizationVariant variant) => Change(() => Model.SelectBodyKit(variant));
    public void OnSelectRim(string? rim) => Change(() => Model.SelectRim(rim));
    public void OnSelectStockColor(CustomizationVariant variant) => Change(() => Model.SelectStockColor(variant));
    public void OnChangeMaterial(PaintFinishType material) => Change(() => Model.ChangeMaterial(Model.Look.PaintMaterial == material ? null : material));
    public void OnChangeCustomColor(Color color) => Change(() => Model.ChangeColor(color));
    public void OnRemoveUnderglowColor() => Change(Model.RemoveUnderglowColor);
    public void OnReset() => Change(Model.Reset);
    public void OnGoodsBasketButton() => Change(() => Model.ShopIsVisible = true);
    public void OnDeleteGoods(CustomizationPart part) => Change(() => Model.DeleteGoods(part));
    public void OnCloseShop() => CloseShop(mayLeave: false);
    public void OnBuyShop() => Buy().Forget();
    public void OnSkipTimer() => SkipTimer().Forget();

    public void OnDeleteAllShop()
    {
        Model.ResetAll();
        ResetCustomization();
        CloseShop(mayLeave: true);
    }

    /// <summary>Answers a pending <see cref="CanHide"/> after the screen was removed.</summary>
    public void Forget() => AnswerLeave(false);

    private Task<bool> CheckSave()
    {
        if (Model.GoodsCart.Count == 0) return Task.FromResult(true);
        _leaveDecision = new();
        Model.IsLeaving = true;
        OnGoodsBasketButton();
        return _leaveDecision.Task;
    }

    private void OnInnerBackButton() => Change(Model.CustomizePart switch
    {
        CarCustomizePart.Rims => Model.ResetRimBrand,
        CarCustomizePart.BodyKits => Model.ResetBodyKitGroup,
        _ => ResetCustomization,
    });

    /// <summary>Returns to the list of parts.</summary>
    private void ResetCustomization() => Model.SetCustomizePart(CarCustomizePart.None);

    private static void Repaint() => CarCustomizeScreen.Screen.RepaintNow();

    private void Change(Action change)
    {
        if (Model.IsSending) return;
        change();
        Repaint();
    }

    private void CloseShop(bool mayLeave)
    {
        HideShop(mayLeave);
        Repaint();
    }

    private void HideShop(bool mayLeave)
    {
        Model.ShopIsVisible = Model.IsLeaving = false;
        AnswerLeave(mayLeave);
    }

    private void AnswerLeave(bool mayLeave)
    {
        var leave = _leaveDecision;
        _leaveDecision = null;
        leave?.TrySetResult(mayLeave);
    }

    private async Task Buy()
    {
        if (Model.IsSending || Model.IsUiLocked || Model.GoodsCart.Count == 0) return;
        Model.IsSending = true;
        Repaint();
        var isPlaced = false;
        try
        {
            var result = await Model.Workshop.StartCustomization(Model.CarObjectId, Model.Look);
            isPlaced = result == Cloud.Shared.Workshop.WorkshopSlotPlaceResult.Placed;
            JobRefusal.ReportIfRefused(result, Model.CarObjectId, "lbl_custom_refused");
        }
        catch (Exception e)
        {
            JobRefusal.ReportFailure(e, "lbl_custom_refused");
        }
        finally
        {
            Model.IsSending = false;
        }
        if (!isPlaced)
        {
            Repaint(); // basket and changes stay
            return;
        }
        Model.Update(); // without a repaint, so that the basket keeps its lines while it disappears
        ResetCustomization();
        CloseShop(mayLeave: true);
    }

    private async Task SkipTimer()
    {
        if (TimersSkipHelper.GetCarHeldSlot(Model.CarObjectId) is { } slot) await TimerSkip.End(slot);
        CarCustomizeScreen.Screen.StartRepaintAsync();
    }
}
