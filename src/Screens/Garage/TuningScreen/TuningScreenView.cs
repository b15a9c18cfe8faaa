using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class TuningScreenView : ScreenView<TuningScreenModel>
{
    [Authored] public required TopWidget Top { get; init; }

    /// <summary>Behind the title.</summary>
    [Authored] public required Badge Unsaved { get; init; }
    [Authored] public required TuningSlidersSelector Selector { get; init; }
    [Authored] public required TuningFinalDriveView FinalDrive { get; init; }
    [Authored] public required TuningBalanceView Balance { get; init; }
    [Authored] public required TuningChartView Chart { get; init; }
    [Authored] public required Button Reset { get; init; }
    [Authored] public required Button Factory { get; init; }
    [Authored] public required Button TestDrive { get; init; }
    [Authored] public required Button Previous { get; init; }
    [Authored] public required Button Next { get; init; }
    [Authored] public required TuningCategoriesView Categories { get; init; }

    public void Init(TuningScreenPresenter presenter)
    {
        Categories.Init(presenter);
        Previous.AddClick(() => presenter.StepTab(-1));
        Next.AddClick(() => presenter.StepTab(1));
        Reset.AddClick(presenter.OnReset);
        Factory.AddClick(presenter.OnFactoryReset);
        TestDrive.AddClick(presenter.OnTestDrive);
        Chart.Info.AddClick(presenter.ShowInfo);
    }

    public override void Repaint(TuningScreenModel model)
    {
        if (model.Car is null) return;
        ShowTitle(model.IsUnsaved);
        Categories.Repaint(model);
        Reset.IsInteractable = model.HasTrial;
        FinalDrive.Object.SetActive(model.TuningType == TuningType.FinalDrive);
        Balance.Object.SetActive(model.TuningType != TuningType.FinalDrive);
        if (model.TuningType == TuningType.FinalDrive) ShowGearbox(model.FinalDriveModel);
        else ShowBalance(model);
    }

    private void ShowTitle(bool isUnsaved)
    {
        Unsaved.Text = "lbl_tuning_unsaved".Localize();
        Unsaved.Object.SetActive(isUnsaved);
        var width = Unsaved.ContentWidth;
        Unsaved.Rect.SizeDelta = Unsaved.Rect.SizeDelta with { X = width };
        Unsaved.Rect.AnchoredPosition = Unsaved.Rect.AnchoredPosition with { X = 232 + 24 + Top.View!.Title!.ContentWidth + width / 2 - 960 };
    }

    private void ShowGearbox(TuningFinalDriveModel model)
    {
        FinalDrive.Repaint(model, Selector.Slider, TuningScreen.GetPresenter());
        Chart.RepaintSpeedGraph(model, FinalDrive.ChosenGear(Selector.Slider));
    }

    private void ShowBalance(TuningScreenModel model)
    {
        var (isMetric, isNitro, presenter) = (Services.Settings.IsMetric, model.TuningType == TuningType.Nitro, TuningScreen.GetPresenter());
        Balance.CurrentSlider.SetAction(isNitro ? presenter.OnNitroSliderChanged : presenter.OnPowerTractionSliderChanged);
        if (isNitro)
        {
            var unit = (isMetric ? LocalizationKey.TorqueNm : LocalizationKey.TorqueLbf).Localize();
            Balance.Repaint(model.TuningNitroModel, "lbl_tuning_duration", unit, LocalizationKey.ShiftTimeMs.Localize(), "0.0");
            Chart.DrawGraph(model.TuningNitroModel, "lbl_tuning_power_duration", unit, "lbl_tuning_duration".Localize());
        }
        else
        {
            var unit = (isMetric ? LocalizationKey.PowerKw : LocalizationKey.PowerHp).Localize();
            Balance.Repaint(model.PowerTractionModel, LocalizationKey.UpgradeGrip, unit, "", "0");
            Chart.DrawGraph(model.PowerTractionModel, "lbl_tuning_power_grip", unit, LocalizationKey.UpgradeGrip.Localize());
        }
    }
}
