using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The chart of the open kind of tuning, on a panel of 436×496.</summary>
public sealed class UIGraph : UiComponent
{
    /// <summary>The space above the rev limiter, in per cent of it.</summary>
    private const int OverRevLimiterMaxValue = 20;

    private const float Thousand = 1000;

    private readonly Label _caption = new() { Role = Style.PanelCaption, Color = Style.SecondText, Fit = TextFit.Shrink };
    private readonly NumberLabel _topSpeed = new();

    public Button Info { get; } = new() { Role = Style.Tool, Icon = Icon.Info };
    public LineChart Chart { get; } = new();

    public SceneObject Build(RectTransform place) => new("chart")
    {
        place, this, new Panel(),
        new SceneObject("caption") { Place.At(28, 22, 316, 32), _caption, new Localized() },
        new SceneObject("top speed") { Place.At(28, 50, 316, 52), _topSpeed },
        new SceneObject("info") { Place.At(356, 14, 64, 64), Info, new Hotkey { Key = Key.I, PadButton = PadButton.RightStick } },
        new SceneObject("its key") { Place.At(356, 82, 64, 32), new Row { Align = Align.Center }, new SceneObject("name") { new KeyLabel { Text = "I", PadButton = PadButton.RightStick } } },
        new SceneObject("lines") { Place.At(24, 124, 400, 356), Chart },
    };

    /// <param name="chosenGear">Drawn in lime, like its slider.</param>
    public void RepaintSpeedGraph(TuningFinalDriveModel model, int chosenGear)
    {
        var (factor, unit) = Services.Settings.IsMetric ? (3.6f, LocalizationKey.KmPerHour.Localize()) : (2.237f, LocalizationKey.MilePerHour.Localize());
        var max = model.MaxSpeed * factor;
        (_topSpeed.Number, _topSpeed.Unit) = ($"{(int)MathF.Round(max)}", unit);
        var limit = model.OverRevLimiter * (1 + OverRevLimiterMaxValue / 100f);
        InitGraph(
            "lbl_testdrive_topspeed", ChartScale.GenerateAxisMarkup(max, 7, unit),
            ChartScale.GenerateAxisMarkup(limit, (int)(limit / Thousand) + 1, "lbl_tuning_rpm".Localize(), 1 / Thousand), hasTopSpeed: true);
        UpdateRpmLine(model.OverRevLimiter);
        UpdateGears(model.TuningGraphInfo.Select(point => new Vector2(point.Speed * factor, point.Rpm / Thousand)), chosenGear);
    }

    private void InitGraph(string caption, ChartAxis across, ChartAxis up, bool hasTopSpeed = false)
    {
        ClearGraph();
        _caption.Localize(caption);
        _topSpeed.Object.SetActive(hasTopSpeed);
        (Chart.Across, Chart.Up) = (across, up);
    }

    /// <summary>The red line, where the limiter cuts in.</summary>
    private void UpdateRpmLine(int currentOverRev) => Chart.Limit = new(currentOverRev / Thousand, Amounts.Format(currentOverRev));

    private void ClearGraph() => (Chart.Lines, Chart.Dots, Chart.Limit) = ([], [], null);

    private void UpdateGears(IEnumerable<Vector2> points, int chosenGear)
    {
        var gears = points.Chunk(2).Where(gear => gear.Length == 2).ToArray();
        Chart.Lines = [.. gears.Select((gear, i) => new ChartLine(gear, i == chosenGear ? ChartLook.Chosen : ChartLook.Plain))];
        Chart.Dots = [.. gears.Select((gear, i) => new ChartDot(gear[1], i == chosenGear))];
    }

    /// <param name="caption">Localization key.</param>
    public void DrawGraph(TuningBalanceModel model, string caption, string powerUnit, string otherUnit)
    {
        InitGraph(caption, ChartScale.GenerateAxisMarkup(2 * model.Power, 7, powerUnit), ChartScale.GenerateAxisMarkup(2 * model.Other, 7, otherUnit));
        var reach = new Vector2(model.Power * model.PowerMaxChangePercent, -model.Other * model.OtherMaxChangePercent);
        var stock = new Vector2(model.Power, model.Other);
        // The faint line continues the trade until the larger change is 80 per cent, beyond what can be reached.
        var most = MathF.Max(model.PowerMaxChangePercent, model.OtherMaxChangePercent);
        Chart.Lines = most == 0 ? [] : [Line(reach * (.8f / most), ChartLook.Faint), Line(reach, ChartLook.Strong)];
        Chart.Dots = [new(new(model.TunedPower, model.TunedOther), IsChosen: true, PointsAtAxes: true)];

        ChartLine Line(Vector2 half, ChartLook look) => new([stock - half, stock + half], look);
    }
}
