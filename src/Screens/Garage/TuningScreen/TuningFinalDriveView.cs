using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A slider for the final drive and one for each gear.</summary>
public sealed class TuningFinalDriveView : UiComponent
{
    private const float Top = 28, Row = 74;

    private readonly UIPool<TuningSlider> _tuningSlidersPool = new();

    [Authored] public TuningSlider SliderRow { get; private set; } = null!;
    [Authored] public SliderButtonsControl Buttons { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (SliderRow, Buttons) = (new(), new());
        return new("gearbox")
        {
            place, this, new Panel(),
            new SceneObject("sliders") { Place.At(28, Top, 380, 700), new Column(), SliderRow.Build() },
            Buttons.Build(Place.At(28, 0, 380, 64)),
        };
    }

    public void Repaint(TuningFinalDriveModel model, Slider? chosen, TuningScreenPresenter presenter)
    {
        float[] values = [model.CurrentFinalDriveValue, .. model.CurrentGearsValue];
        _tuningSlidersPool.Rebuild(values, SliderRow, (row, value, index) =>
        {
            var gear = index - 1;
            row.Slider.SetAction(null); // a new range moves the value
            if (gear < 0) row.Repaint(LocalizationKey.FinalDrive.Localize(), value, model.DefaultFinalDriveValue, model.FinalDriveMin, model.FinalDriveMax, row.Slider == chosen);
            else row.Repaint($"label_tuning_gear{gear + 1}".Localize(), value, model.DefaultGearsValue[gear], model.GearValueMin, model.GearValueMax, row.Slider == chosen);
            row.Slider.SetAction(gear < 0 ? presenter.OnFinalDriveSliderChanged : changed => presenter.OnGearSliderChanged(gear, changed));
        });
        Rect.SetTop(144, 128 + Row * values.Length);
        Buttons.Rect.SetTop(Top + Row * values.Length + 8, 64);
        var index = ChosenGear(chosen) + 1;
        Buttons.Repaint(_tuningSlidersPool[index].Slider, TuningSlider.Format(values[index]));
    }

    /// <summary>-1 for the final drive.</summary>
    public int ChosenGear(Slider? chosen)
    {
        for (var i = 0; i < _tuningSlidersPool.Count; i++)
            if (_tuningSlidersPool[i].Slider == chosen && _tuningSlidersPool[i].Object.ActiveSelf) return i - 1;
        return -1;
    }
}
