using Vantra;

namespace QVX.UI;

/// <summary>Trades the power of the nitro against its duration.</summary>
public sealed class TuningNitroView(TuningScreenPresenter presenter, UIGraph chart)
    : TuningBalanceView(TuningType.Nitro, chart, presenter.OnNitroSliderChanged)
{
    protected override void RepaintInternal(TuningScreenModel model) => Repaint(
        model.TuningNitroModel, "lbl_tuning_power_duration", Services.Settings.IsMetric ? LocalizationKey.TorqueNm : LocalizationKey.TorqueLbf,
        "lbl_tuning_duration", LocalizationKey.ShiftTimeMs, "0.0");
}
