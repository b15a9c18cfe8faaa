using System.Globalization;
using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A driver of the race, 888×144, in the colour of their lane.</summary>
public sealed class ParticipantResultView : UiComponent
{
    private readonly Image _lane = new();
    private readonly Label _placeLabel = new() { Role = Style.Place };
    private readonly Label _finishTimeLabel = new() { Role = Style.ResultTime, Align = Align.MiddleRight };
    private readonly ProgressBar _bar = new();

    public Label CarName { get; } = new() { Role = Style.Figure, Fit = TextFit.Shrink };
    public UIClass CarClass { get; private set; } = null!;
    public Label Note { get; } = new() { Role = Style.Note with { Size = 24 }, Color = Style.SecondText };

    public SceneObject Build(string name, RectTransform place)
    {
        CarClass = new();
        return new(name)
        {
            place, this, new Panel(),
            new SceneObject("lane") { Place.At(0, 0, 8, 144), _lane },
            new SceneObject("place") { Place.At(40, 24, 64, 96), _placeLabel },
            new SceneObject("car")
            {
                Place.At(136, 20, 500, 52), new Row { Spacing = 20 },
                new SceneObject("name") { CarName }, CarClass.Build(0, 0, 42),
            },
            new SceneObject("note") { Place.At(136, 72, 500, 32), Note },
            new SceneObject("time") { Place.At(640, 24, 220, 84), _finishTimeLabel },
            new SceneObject("bar") { Place.At(136, 118, 724, 8), _bar },
        };
    }

    /// <param name="condition">Describes the wear of the car in this race; null if there was none.</param>
    public void Repaint(ParticipantResultModel driver, float winnersTime, string? condition)
    {
        var (color, isFirst) = (driver.IsPlayer ? Style.Go : Style.Rival, driver.Place == 0);
        _lane.Color = _bar.Color = color;
        (_placeLabel.Text, _placeLabel.Color) = ($"{driver.Place + 1}", isFirst ? color : Style.QuietText);
        CarName.Text = $"{driver.CarBrand} {driver.CarName}".Trim();
        CarClass.Object.SetActive(driver.CarClass is not null);
        if (driver.CarClass is { } carClass) CarClass.Set(carClass);
        Note.Text = string.Join(" · ", Describe(driver, winnersTime, condition));
        (_finishTimeLabel.Text, _finishTimeLabel.Color) = (HasArrived(driver) ? Write(driver.FinishTime) : "–", isFirst ? Style.Text : Style.SecondText);
        _bar.Value = driver.FinishTime > 0 && HasArrived(driver) ? Math.Min(1, winnersTime / driver.FinishTime) : 0;
    }

    private static IEnumerable<string> Describe(ParticipantResultModel driver, float winnersTime, string? condition)
    {
        yield return Markup.Escape(driver.Name.Localize());
        if (driver.Place > 0 && driver.FinishTime > winnersTime && HasArrived(driver)) yield return $"+{Write(Round(driver.FinishTime) - Round(winnersTime))} s";
        if (condition is not null) yield return condition;
    }

    /// <summary>Whether the driver finished: one who leaves a duel gets the longest possible time.</summary>
    private static bool HasArrived(ParticipantResultModel driver) => driver.FinishTime < DragRaceLogic.MaxTimeRace;

    /// <summary>Rounds to the digits that are shown, so that the difference of two times matches them.</summary>
    private static float Round(float seconds) => MathF.Round(seconds, 3);

    private static string Write(float seconds) => seconds.ToString("0.000", CultureInfo.CurrentCulture);
}
