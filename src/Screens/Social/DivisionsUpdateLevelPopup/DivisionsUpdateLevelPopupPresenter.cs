using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Items;
using Vantra;

namespace QVX.UI;

public sealed class DivisionsUpdateLevelPopupPresenter : SubdivisionPresenter<DivisionsUpdateLevelPopupModel>
{
    private Action? _onClosed;

    public void Setup(CarClassBalance? carClass, ItemArray rewards, Action? onClosed)
    {
        Setup(carClass);
        (_onClosed, Model.DoAnimate, Model.StepModel) = (onClosed, false, null);
        Model.Change = carClass is null ? 0 : (int)rewards.GetAmount(carClass.DivisionCurrency.Name);
    }

    /// <summary>Once more is early enough: the points move on by themselves.</summary>
    protected override Task UpdateModel(SubdivisionBalance subdivision)
    {
        if (!Model.IsInited) InitModel();
        return Task.CompletedTask;
    }

    public void OnOpened()
    {
        Model.DoAnimate = true;
        DivisionsUpdateLevelPopup.Screen.StartRepaintAsync();
    }

    public void OnFinishStep()
    {
        if (!Model.StepModelQueue.TryDequeue(out var step)) return;
        Model.StepModel = step;
        DivisionsUpdateLevelPopup.Screen.StartRepaintAsync();
    }

    public void OnContinueButton() => DivisionsUpdateLevelPopup.Close().Forget();

    /// <summary>However the popup was left, by its button or by the back key. What follows may be another one, so it comes when this has gone.</summary>
    public async Task GoOn()
    {
        var next = _onClosed;
        _onClosed = null;
        await Wait.Until(static () => !DivisionsUpdateLevelPopup.Screen.IsActive);
        next?.Invoke();
    }

    private void InitModel()
    {
        var popup = DivisionsUpdateLevelPopup.Screen;
        Model.ScoreChangeStepDelay = popup.ScoreChangeStepDelay;
        Model.StepModelQueue = DivisionsUpdateLevelStepModel.Build(GetScore(), Model.Change, popup.ScoreChangeSpeed, GetActiveSubdivision);
        Model.StepModel = Model.StepModelQueue.Dequeue();
    }
}
