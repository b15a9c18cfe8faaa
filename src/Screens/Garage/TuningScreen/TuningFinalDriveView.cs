using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A slider for the final drive and one for each gear.</summary>
public sealed class TuningFinalDriveView : UiComponent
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

    public void Repaint(TuningFinalDriveModel model, Slider? chosen, TuningScreenPresenter presenter)
    {
        BuildTuningSliders(model, presenter);
        for (var i = 0; i < _tuningSlidersPool.Count; i++) _tuningSlidersPool[i].IsChosen = _tuningSlidersPool[i].Slider == chosen;
        var count = model.CurrentGearsValue.Length + 1;
        Rect.SetTop(144, 128 + Row * count);
        _buttons.Rect.SetTop(Top + Row * count + 8, 64);
        _buttons.SetFormatFunction(OnFormatValue);
        _buttons.SetSlider(_tuningSlidersPool[ChosenGear(chosen) + 1].Slider);
    }

    /// <summary>Cars have different numbers of gears.</summary>
    private void BuildTuningSliders(TuningFinalDriveModel model, TuningScreenPresenter presenter) =>
        _tuningSlidersPool.Rebuild([model.CurrentFinalDriveValue, .. model.CurrentGearsValue], (slider, value, index) =>
        {
            slider.SetFormatFunction(OnFormatValue);
            if (index == 0) SetupFinalDriveSlider(slider, value, model, presenter);
            else SetupGearSlider(slider, value, index - 1, model, presenter);
        });

    private static void SetupFinalDriveSlider(TuningSlider slider, float value, TuningFinalDriveModel model, TuningScreenPresenter presenter)
    {
        (slider.MinValue, slider.MaxValue) = (model.FinalDriveMin, model.FinalDriveMax);
        slider.SetValueWithoutNotify(value);
        (slider.StockValue, slider.Title) = (model.DefaultFinalDriveValue, LocalizationKey.FinalDrive.Localize());
        slider.Slider.SetAction(presenter.OnFinalDriveSliderChanged);
    }

    private static void SetupGearSlider(TuningSlider slider, float value, int gear, TuningFinalDriveModel model, TuningScreenPresenter presenter)
    {
        (slider.MinValue, slider.MaxValue) = (model.GearValueMin, model.GearValueMax);
        slider.SetValueWithoutNotify(value);
        (slider.StockValue, slider.Title) = (model.DefaultGearsValue[gear], $"label_tuning_gear{gear + 1}".Localize());
        slider.Slider.SetAction(changed => presenter.OnGearSliderChanged(gear, changed));
    }

    private static string OnFormatValue(float ratio) => ratio.ToString("0.000", CultureInfo.CurrentCulture);

    /// <summary>-1 for the final drive.</summary>
    public int ChosenGear(Slider? chosen)
    {
        for (var i = 0; i < _tuningSlidersPool.Count; i++)
            if (_tuningSlidersPool[i].Slider == chosen && _tuningSlidersPool[i].Object.ActiveSelf) return i - 1;
        return -1;
    }
}
