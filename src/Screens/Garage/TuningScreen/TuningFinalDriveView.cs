using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A slider for the final drive and one for each gear.</summary>
public sealed class TuningFinalDriveView(TuningScreenPresenter presenter, UIGraph chart, TuningSlidersSelector selector) : TuningCategoryView(TuningType.FinalDrive)
{
    private const float Top = 28, Row = 74;

    private readonly SliderButtonsControl _buttons = new();

    private readonly UIPool<TuningSlider> _tuningSlidersPool = new();

    public SceneObject Build(RectTransform place) => new("gearbox")
    {
        place, this, new Panel(),
        new SceneObject("sliders") { Place.At(28, Top, 380, 700), new Column(), _tuningSlidersPool.First(static () => new TuningSlider().Build()) },
        _buttons.Build(Place.At(28, 0, 380, 64)),
    };

    protected override void RepaintInternal(TuningScreenModel screen)
    {
        var model = screen.FinalDriveModel;
        BuildTuningSliders(model);
        var count = model.CurrentGearsValue.Length + 1;
        Rect.SetTop(144, 128 + Row * count);
        _buttons.Rect.SetTop(Top + Row * count + 8, 64);
        _buttons.SetFormatFunction(OnFormatValue);
        var gear = FindChosenGear();
        _buttons.SetSlider(_tuningSlidersPool[gear + 1].Slider);
        chart.RepaintSpeedGraph(model, gear);
    }

    /// <summary>Cars have different numbers of gears.</summary>
    private void BuildTuningSliders(TuningFinalDriveModel model) =>
        _tuningSlidersPool.Rebuild([model.CurrentFinalDriveValue, .. model.CurrentGearsValue], (slider, value, index) =>
        {
            slider.SetFormatFunction(OnFormatValue);
            slider.IsChosen = slider.Slider == selector.Slider;
            if (index == 0) SetupFinalDriveSlider(slider, value, model);
            else SetupGearSlider(slider, value, index - 1, model);
        });

    private void SetupFinalDriveSlider(TuningSlider slider, float value, TuningFinalDriveModel model)
    {
        (slider.MinValue, slider.MaxValue) = (model.FinalDriveMin, model.FinalDriveMax);
        slider.SetValueWithoutNotify(value);
        (slider.StockValue, slider.Title) = (model.DefaultFinalDriveValue, LocalizationKey.FinalDrive.Localize());
        slider.OnValueChanged = presenter.OnFinalDriveSliderChanged;
    }

    private void SetupGearSlider(TuningSlider slider, float value, int gear, TuningFinalDriveModel model)
    {
        (slider.MinValue, slider.MaxValue) = (model.GearValueMin, model.GearValueMax);
        slider.SetValueWithoutNotify(value);
        (slider.StockValue, slider.Title) = (model.DefaultGearsValue[gear], $"label_tuning_gear{gear + 1}".Localize());
        slider.OnValueChanged = changed => presenter.OnGearSliderChanged(gear, changed);
    }

    private static string OnFormatValue(float ratio) => ratio.ToString("0.000", CultureInfo.CurrentCulture);

    /// <summary>Returns the index of the chosen gear; -1 for the final drive.</summary>
    private int FindChosenGear()
    {
        for (var i = 0; i < _tuningSlidersPool.Count; i++)
            if (_tuningSlidersPool[i].Slider == selector.Slider && _tuningSlidersPool[i].Object.ActiveSelf) return i - 1;
        return -1;
    }
}
