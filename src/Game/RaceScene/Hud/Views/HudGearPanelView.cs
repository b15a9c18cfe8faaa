using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The last, the present and the next gear; the top gear is underlined.</summary>
public sealed class HudGearPanelView : UiComponent, IHudInstrument
{
    private static readonly TextStyle GearText = new(88, 850, 75), SideGearText = new(42, 700, 75);

    private IHudGear _model = null!;
    private int _gear = -1;

    public Label GearLastText { get; } = SideGear();
    public Label GearCurrentText { get; } = new() { Role = GearText, Align = Align.Center };
    public Label GearNextText { get; } = SideGear();

    public SceneObject Build(RectTransform place) => new("gears")
    {
        place, this,
        new SceneObject("last") { Place.At(32, 0, 60, 96), GearLastText },
        new SceneObject("current") { Place.Middle(96, 96), GearCurrentText },
        new SceneObject("next") { Place.At(32, 0, 60, 96, Align.TopRight), GearNextText },
    };

    public void Init(IHudModels hud)
    {
        _model = hud.Gear;
        _gear = -1;
    }

    public void Repaint()
    {
        if (_gear == _model.Value) return;
        _gear = _model.Value;
        var top = _model.MaxValue;
        GearLastText.Text = _gear < 2 ? "" : $"{_gear - 1}";
        GearCurrentText.Text = _gear == 0 ? "N" : $"{_gear}";
        GearCurrentText.IsUnderlined = _gear == top;
        GearNextText.Text = _gear < top ? $"{_gear + 1}" : "";
        GearNextText.IsUnderlined = _gear + 1 == top;
    }

    private static Label SideGear() => new() { Role = SideGearText, Color = Style.QuietText, Align = Align.Center };
}
