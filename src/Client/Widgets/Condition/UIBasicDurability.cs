using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A car's condition in per cent, in the colour of its state, with an optional bar. Both increase while the car is in service:
/// <code>UIBasicDurability condition = new(); … condition.BuildRow(28, 416, 380) … condition.Set(car.Id);</code>
/// </summary>
public sealed class UIBasicDurability : UiComponent
{
    private const int Unknown = -1;

    private Label _percentText = null!;
    private ProgressBar? _bar;
    private Image? _wrench;

    private string? _carObjectId;
    private int _percentValue = Unknown;

    /// <summary>Builds a wrench followed by the percentage, both in the state's colour.</summary>
    public SceneObject BuildMark(RectTransform place, Align align = Align.MiddleLeft, TextStyle? role = null)
    {
        role ??= Style.TinyAmount;
        var size = MathF.Round(role.Size * .92f);
        (_percentText, _wrench) = (new() { Role = role }, new() { Sprite = Icon.Service });
        return new("condition")
        {
            place, this, new Row { Spacing = 8, Align = align },
            new SceneObject("wrench") { Place.Size(size, size), _wrench },
            new SceneObject("percent") { _percentText },
        };
    }

    /// <summary>Builds a caption and the percentage with a bar below, 46 high.</summary>
    public SceneObject BuildRow(float x, float y, float width)
    {
        (_percentText, _bar) = (new() { Role = Style.SmallAmount, Align = Align.MiddleRight }, new());
        return new("condition")
        {
            Place.At(x, y, width, 46), this,
            new SceneObject("word") { Place.At(0, -2, width - 90, 32), new Label { Role = Style.Detail, Color = Style.SecondText }, new Localized("lbl_condition") },
            new SceneObject("percent") { Place.At(0, -2, 90, 32, Align.TopRight), _percentText },
            new SceneObject("bar") { Place.At(0, 36, width, 10), _bar },
        };
    }

    /// <summary>Builds a single line, 32 high: wrench, bar, percentage.</summary>
    public SceneObject BuildLine(float x, float y, float width)
    {
        (_percentText, _bar) = (new() { Role = Style.TinyAmount, Align = Align.MiddleRight }, new());
        return new("condition")
        {
            Place.At(x, y, width, 32), this,
            new SceneObject("wrench") { Place.At(0, 4, 24, 24), new Image { Sprite = Icon.Service, Color = Style.SecondText } },
            new SceneObject("bar") { Place.At(36, 11, width - 110, 10), _bar },
            new SceneObject("percent") { Place.At(0, 0, 68, 32, Align.TopRight), _percentText },
        };
    }

    public void Set(string carObjectId)
    {
        (_carObjectId, _percentValue) = (carObjectId, Unknown);
        Repaint();
    }

    protected override void Update() => Repaint();

    private void Repaint()
    {
        // Looked up each time, since a reload replaces the car objects.
        if (_carObjectId is null || Services.User.GetUserCarByServerId(_carObjectId)?.State.DurabilityState is not { } durability) return;
        var percent = durability.CurrentDurabilityInPercentage;
        if (percent == _percentValue) return;
        _percentValue = percent;

        var color = WidgetVisualState.ColorOf(percent);
        (_percentText.Text, _percentText.Color) = (Amounts.FormatPercent(percent), color);
        if (_wrench.Exists()) _wrench.Color = color;
        if (_bar.Exists()) (_bar.Value, _bar.Color) = (percent / 100f, color);
    }
}
