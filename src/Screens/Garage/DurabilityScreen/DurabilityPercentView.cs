using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The condition of a car on a panel of 436×372. While it is serviced, the number climbs.</summary>
public sealed class DurabilityPercentView : UiComponent
{
    private readonly Label _caption = new() { Role = Style.PanelCaption };
    private readonly ProgressBar _bar = new();
    private readonly UICarStat _races = new(), _units = new();

    /// <summary>Replaces the units for a car that has none left.</summary>
    private readonly SceneObject _repairWarning = new("warning")
    {
        Place.At(170, 268, 238, 80), new Label { Role = Style.MessageText, Color = Style.BadText, Wraps = true, Align = Align.MiddleRight }, new Localized("lbl_service_worn"),
    };
    private DurabilityScreenModel? _model;
    private double _restoreTo;
    private int _percent = -1;

    public Image Icon { get; } = new() { Sprite = Vantra.Ui.Icon.Service };
    public Label Percent { get; } = new() { Role = Style.GreatFigure };

    public SceneObject Build(RectTransform place) => new("condition")
    {
        place, this, new Panel(),
        new SceneObject("icon") { Place.At(28, 28, 30, 30), Icon }, new SceneObject("caption") { Place.At(68, 26, 340, 34), _caption, new Localized() },
        new SceneObject("percent") { Place.At(28, 62, 380, 124), Percent },
        new SceneObject("bar") { Place.At(28, 206, 380, 12), _bar },
        new SceneObject("line") { Place.At(28, 250, 380, 1.5f), new Image { Color = Style.Track } },
        _races.Build(28, 264), _units.Build(226, 264), _repairWarning,
    };

    /// <param name="restoreTo">The condition after the running service, 0 to 1.</param>
    public void Repaint(DurabilityScreenModel model, double restoreTo)
    {
        (_model, _restoreTo, _percent) = (model, restoreTo, -1);
        var isInService = model.MaintenanceType != default;
        _caption.Localize(isInService ? "lbl_garage_serviced" : "lbl_condition");
        _races.Set("lbl_service_races", Amounts.Format(model.Mileage));
        _units.Set("lbl_service_units", Amounts.Format(model.DurabilityUnits), $"/{Amounts.Format(model.MaxDurabilityUnits)}");
        _units.Object.SetActive(!isInService && model.Percent > 0);
        _repairWarning.SetActive(!isInService && model.Percent == 0);
        ShowPercent();
    }

    protected override void Update() => ShowPercent();

    private void ShowPercent()
    {
        if (_model is not { } model || model.GetCurrentPercent(_restoreTo) is var percent && percent == _percent) return;
        _percent = percent;
        var isInService = model.MaintenanceType != default;
        var color = isInService ? Style.Wait : WidgetVisualState.ColorOf(percent);
        Percent.Text = string.Create(CultureInfo.InvariantCulture, $"{percent}<size=55%>{Amounts.PercentSign}</size>");
        Icon.Color = Percent.Color = _bar.Color = color;
        _caption.Color = isInService ? Style.Wait : Style.SecondText;
        _bar.Value = percent / 100f;
    }
}
