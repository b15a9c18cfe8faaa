using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Two figures and the slider that trades the one for the other.</summary>
public abstract class TuningBalanceView(TuningType type, UIGraph chart, Action<float> onSliderChanged) : TuningCategoryView(type)
{
    private readonly UIAscentDescentView _power = new(), _other = new();
    private readonly Label _otherEnd = new() { Role = Style.Detail, Color = Style.SecondText };
    private readonly SliderButtonsControl _buttons = new();

    private readonly Slider _currentSlider = new() { Step = .01f, ResetValue = .5f };

    public SceneObject Build(RectTransform place)
    {
        _currentSlider.SetAction(onSliderChanged);
        _buttons.SetFormatFunction(FormatSliderValue);
        return new($"{TuningType} editor")
        {
            place, this, new Panel(), _power.Build(28, 24), _other.Build(226, 24),
            new SceneObject("line") { Place.At(28, 148, 380, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("other end") { Place.At(28, 176, 180, 32), _otherEnd, new Localized() },
            new SceneObject("power end") { Place.At(228, 176, 180, 32), new Label { Role = Style.Detail, Color = Style.SecondText, Align = Align.MiddleRight }, new Localized("lbl_power") },
            new SceneObject("slider") { Place.At(42, 216, 352, 40), _currentSlider },
            _buttons.Build(Place.At(28, 288, 380, 64)),
        };
    }

    /// <summary>All texts are localization keys.</summary>
    protected void Repaint(TuningBalanceModel model, string caption, string powerUnit, string otherName, string otherUnit, string otherFormat)
    {
        // Whole numbers are truncated, as on the car's card, so that a car has the same power and grip everywhere.
        _power.Repaint("lbl_power", MathF.Truncate(model.Power), MathF.Truncate(model.TunedPower), "0", powerUnit.Localize());
        _other.Repaint(otherName, Truncate(model.Other), Truncate(model.TunedOther), otherFormat, otherUnit.Localize());
        _otherEnd.Localize(otherName);
        _currentSlider.SetSilently(model.Position);
        _currentSlider.OwnColor = Style.Go;
        _buttons.SetSlider(_currentSlider);
        chart.DrawGraph(model, caption, powerUnit.Localize(), otherName.Localize());

        float Truncate(float other) => otherFormat == "0" ? MathF.Truncate(other) : other;
    }

    private static string FormatSliderValue(float position) => Amounts.FormatPercent(MathF.Round(position * 100));
}
