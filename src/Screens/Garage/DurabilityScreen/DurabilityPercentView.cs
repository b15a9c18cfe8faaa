using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The condition of a car on a panel of 436×372. While it is serviced, the number climbs.</summary>
public sealed class DurabilityPercentView : UiComponent
{
    private DurabilityScreenModel? _model;
    private double _restoreTo;
    private int _percent = -1;

    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Label Caption { get; private set; } = null!;
    [Authored] public Label Percent { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;
    [Authored] public UICarStat Races { get; private set; } = null!;
    [Authored] public UICarStat Units { get; private set; } = null!;

    /// <summary>In the place of the units, for a car that has none left.</summary>
    [Authored] public SceneObject RepairWarning { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Icon, Caption, Percent, Bar) = (new() { Sprite = Vantra.Ui.Icon.Service }, new() { Role = Style.PanelCaption }, new() { Role = Style.GreatFigure }, new());
        (Races, Units) = (new(), new());
        RepairWarning = new("warning")
        {
            Place.At(170, 268, 238, 80), new Label { Role = Style.MessageText, Color = Style.BadText, Wraps = true, Align = Align.MiddleRight }, new Localized("lbl_service_worn"),
        };
        return new("condition")
        {
            place, this, new Panel(),
            new SceneObject("icon") { Place.At(28, 28, 30, 30), Icon }, new SceneObject("caption") { Place.At(68, 26, 340, 34), Caption, new Localized() },
            new SceneObject("percent") { Place.At(28, 62, 380, 124), Percent },
            new SceneObject("bar") { Place.At(28, 206, 380, 12), Bar },
            new SceneObject("line") { Place.At(28, 250, 380, 1.5f), new Image { Color = Style.Track } },
            Races.Build(28, 264), Units.Build(226, 264), RepairWarning,
        };
    }

    /// <param name="restoreTo">Where the running service leads, 0 to 1.</param>
    public void Repaint(DurabilityScreenModel model, double restoreTo)
    {
        (_model, _restoreTo, _percent) = (model, restoreTo, -1);
        var isInService = model.MaintenanceType != default;
        Caption.Localize(isInService ? "lbl_garage_serviced" : "lbl_condition");
        Races.Set("lbl_service_races", Amounts.Write(model.Mileage));
        Units.Set("lbl_service_units", Amounts.Write(model.DurabilityUnits), $"/{Amounts.Write(model.MaxDurabilityUnits)}");
        Units.Object.SetActive(!isInService && model.Percent > 0);
        RepairWarning.SetActive(!isInService && model.Percent == 0);
        Update();
    }

    protected override void Update()
    {
        if (_model is not { } model || model.GetCurrentPercent(_restoreTo) is var percent && percent == _percent) return;
        _percent = percent;
        var isInService = model.MaintenanceType != default;
        var color = isInService ? Style.Wait : WidgetVisualState.ColorOf(percent);
        Percent.Text = string.Create(CultureInfo.InvariantCulture, $"{percent}<size=55%>%</size>");
        Icon.Color = Percent.Color = Bar.Color = color;
        Caption.Color = isInService ? Style.Wait : Style.SecondText;
        Bar.Value = percent / 100f;
    }
}
