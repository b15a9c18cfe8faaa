using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DurabilityWidgetView : ScreenView<DurabilityWidgetModel>
{
    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Label Word { get; private set; } = null!;
    [Authored] public Label Percent { get; private set; } = null!;
    [Authored] public ProgressBar Bar { get; private set; } = null!;
    [Authored] public SceneObject Broken { get; private set; } = null!;
    [Authored] public Countdown Time { get; private set; } = null!;

    public bool IsClickOverridden { get; private set; }

    public SceneObject Build(RectTransform place)
    {
        (Button, Icon, Word, Bar, Time) = (new() { Role = Style.Tile }, new(), new() { Role = Style.MessageText }, new(), new());
        Percent = new() { Role = Style.PanelFigure, Align = Align.MiddleRight };
        Broken = new("broken") { Place.At(296, 26, 72, 36), new Badge { Text = "0%", Color = Style.Bad, TextRole = Style.TinyAmount } };
        return new("condition")
        {
            place, this, Button,
            new SceneObject("icon") { Place.At(28, 28, 32, 32), Icon },
            new SceneObject("word") { Place.At(76, 14, 200, 36), Word, new Localized() },
            new SceneObject("bar") { Place.At(76, 60, 196, 10), Bar },
            new SceneObject("percent") { Place.At(280, 22, 90, 44), Percent },
            Broken,
            Time.Build(Place.At(280, 22, 90, 44)),
            new SceneObject("more") { Place.At(384, 32, 24, 24), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } },
        };
    }

    public override void Repaint(DurabilityWidgetModel model)
    {
        var isInService = model.RemainingMaintenanceTime > TimeSpan.Zero;
        var percent = DurabilityStatesSo.ToPercent(model.DurabilityPercentage);
        var color = isInService ? Style.Wait : WidgetVisualState.ColorOf(percent);

        Word.Localize(isInService ? "lbl_garage_in_service" : "lbl_condition");
        (Icon.Sprite, Icon.Color) = (isInService ? Vantra.Ui.Icon.Clock : Vantra.Ui.Icon.Service, isInService ? Style.Wait : Style.SecondText);
        (Bar.Value, Bar.Color) = (percent / 100f, color);
        (Percent.Text, Percent.Color) = ($"{percent}%", color);
        Percent.Object.SetActive(!isInService && percent > 0);
        Broken.SetActive(!isInService && percent == 0);
        Time.Object.SetActive(isInService);
        if (isInService) Time.Show(Services.GetTime() + model.RemainingMaintenanceTime);
    }

    /// <summary>Makes this what a press does.</summary>
    public void OverrideClick(Action onAction)
    {
        IsClickOverridden = true;
        Button.SetAction(onAction);
    }
}
