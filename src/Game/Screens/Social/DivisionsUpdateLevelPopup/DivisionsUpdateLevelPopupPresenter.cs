using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Items;
using Vantra;

namespace QVX.UI;

public sealed class DivisionsUpdateLevelPopupPresenter : SubdivisionPresenter<DivisionsUpdateLevelPopupModel>
{
    private Action? _onClosed;
    private bool _isLeaving;

    public void Setup(CarClassBalance? carClass, ItemArray rewards, Action? onClosed)
    {
        Setup(carClass);
        (_onClosed, _isLeaving, Model.DoAnimate, Model.Steps) = (onClosed, false, false, []);
        Model.Change = carClass is null ? 0 : (int)rewards.GetAmount(carClass.DivisionCurrency.Name);
    }

    /// <summary>Once more is early enough: the points move on by themselves.</summary>
    protected override Task UpdateModel(SubdivisionBalance subdivision)
    {
        if (Model.Steps is []) Model.Steps = DivisionsUpdateLevelStepModel.Build(GetScore(), Model.Change, GetActiveSubdivision);
        return Task.CompletedTask;
    }

    public void OnContinueButton() => Leave().Forget();

    /// <summary>What follows may be another popup, so it comes when this one has gone.</summary>
    private async Task Leave()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        await DivisionsUpdateLevelPopup.Close();
        _onClosed?.Invoke();
    }
}
