using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Two figures and the slider that trades the one for the other.</summary>
public sealed class TuningBalanceView : UiComponent
{
    [Authored] public UIAscentDescentView Power { get; private set; } = null!;
    [Authored] public UIAscentDescentView Other { get; private set; } = null!;
    [Authored] public Label OtherEnd { get; private set; } = null!;
    [Authored] public Slider CurrentSlider { get; private set; } = null!;
    [Authored] public SliderButtonsControl Buttons { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Power, Other, Buttons) = (new(), new(), new());
        (OtherEnd, CurrentSlider) = (new() { Role = Style.Detail, Color = Style.SecondText }, new() { Step = .01f, Stock = .5f });
        return new("balance")
        {
            place, this, new Panel(), Power.Build(28, 24), Other.Build(226, 24),
            new SceneObject("line") { Place.At(28, 148, 380, 1.5f), new Image { Color = Style.Track } },
            new SceneObject("other end") { Place.At(28, 176, 180, 32), OtherEnd, new Localized() },
            new SceneObject("power end") { Place.At(228, 176, 180, 32), new Label { Role = Style.Detail, Color = Style.SecondText, Align = Align.MiddleRight }, new Localized("lbl_power") },
            new SceneObject("slider") { Place.At(42, 216, 352, 40), CurrentSlider },
            Buttons.Build(Place.At(28, 288, 380, 64)),
        };
    }

    /// <param name="otherName">A key.</param>
    public void Repaint(TuningBalanceModel model, string otherName, string powerUnit, string otherUnit, string otherFormat)
    {
        Power.Repaint("lbl_power", model.Power, model.TunedPower, "0", powerUnit);
        Other.Repaint(otherName, model.Other, model.TunedOther, otherFormat, otherUnit);
        OtherEnd.Localize(otherName);
        CurrentSlider.SetSilently(model.Position);
        CurrentSlider.OwnColor = Style.Go;
        Buttons.SetFormatFunction(FormatSliderValue);
        Buttons.SetSlider(CurrentSlider);
    }

    private static string FormatSliderValue(float position) => string.Create(CultureInfo.InvariantCulture, $"{MathF.Round(position * 100)} %");
}
