using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A level of a rank, 300×84.</summary>
public sealed class DivisionsInfoLevelElementView : UiComponent
{
    private static readonly BoxStyle Plain = Style.Row.Normal.Box!, Chosen = Style.Row.Chosen!.Box!;

    private readonly Panel _box = new() { Role = Plain };
    private readonly Label _level = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private readonly Label _maxPoints = new() { Role = Style.RowTitle, Align = Align.MiddleRight, Fit = TextFit.Shrink };

    public SceneObject Build() => new("level")
    {
        Place.Size(300, 84), this, _box, new SceneObject("name") { Place.Fill(24, 0, 150), _level }, new SceneObject("end") { Place.Fill(150, 0, 24), _maxPoints },
    };

    public void Repaint(DivisionsInfoLevelElementData model)
    {
        _box.Role = model.IsOn ? Chosen : Plain;
        (_level.Text, _maxPoints.Text, _maxPoints.OwnColor) = (model.LevelText, model.MaxPointsText, model.IsOn ? Style.Text : Style.SecondText);
    }
}
