using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DurabilityWidgetView : ScreenView<DurabilityWidgetModel>
{
    private readonly Label _word = new() { Role = Style.MessageText };
    private readonly ProgressBar _bar = new();
    private readonly Countdown _time = new();

    public Button Button { get; } = new() { Role = Style.Tile };
    public Image Icon { get; } = new();
    public Label Percent { get; } = new() { Role = Style.PanelFigure, Align = Align.MiddleRight };
    public SceneObject Broken { get; } = new("broken") { Place.At(296, 26, 72, 36), new Badge { Color = Style.Bad, TextRole = Style.TinyAmount } };

    public bool IsClickOverridden { get; private set; }

    public SceneObject Build(RectTransform place) => new("condition")
    {
        place, this, Button,
        new SceneObject("icon") { Place.At(28, 28, 32, 32), Icon },
        new SceneObject("word") { Place.At(76, 14, 200, 36), _word, new Localized() },
        new SceneObject("bar") { Place.At(76, 60, 196, 10), _bar },
        new SceneObject("percent") { Place.At(280, 22, 90, 44), Percent },
        Broken,
        _time.Build(Place.At(280, 22, 90, 44)),
        new SceneObject("more") { Place.At(384, 32, 24, 24), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } },
    };

    public override void Repaint(DurabilityWidgetModel model)
    {
        var isInService = model.RemainingMaintenanceTime > TimeSpan.Zero;
        var percent = DurabilityStatesSo.ToPercent(model.DurabilityPercentage);
        var color = isInService ? Style.Wait : WidgetVisualState.ColorOf(percent);

        _word.Localize(isInService ? "lbl_garage_in_service" : "lbl_condition");
        (Icon.Sprite, Icon.Color) = (isInService ? Vantra.Ui.Icon.Clock : Vantra.Ui.Icon.Service, isInService ? Style.Wait : Style.SecondText);
        (_bar.Value, _bar.Color) = (percent / 100f, color);
        (Percent.Text, Percent.Color) = (Amounts.FormatPercent(percent), color);
        Percent.Object.SetActive(!isInService && percent > 0);
        Broken.SetActive(!isInService && percent == 0);
        Broken.Get<Badge>()!.Text = Percent.Text;
        _time.Object.SetActive(isInService);
        if (isInService) _time.Show(Services.GetTime() + model.RemainingMaintenanceTime);
    }

    /// <summary>Replaces the click action.</summary>
    public void OverrideClick(Action onAction)
    {
        IsClickOverridden = true;
        Button.SetAction(onAction);
    }
}
