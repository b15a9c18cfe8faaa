using Vantra;

namespace QVX.UI;

/// <summary>Trades the power of the engine against grip.</summary>
public sealed class TuningPowerTractionView(TuningScreenPresenter presenter, UIGraph chart)
    : TuningBalanceView(TuningType.PowerAndTraction, chart, presenter.OnPowerTractionSliderChanged)
{
    protected override void RepaintInternal(TuningScreenModel model) => Repaint(
        model.PowerTractionModel, "lbl_tuning_power_grip", Services.Settings.IsMetric ? LocalizationKey.PowerKw : LocalizationKey.PowerHp,
        LocalizationKey.UpgradeGrip, "", "0");
}
