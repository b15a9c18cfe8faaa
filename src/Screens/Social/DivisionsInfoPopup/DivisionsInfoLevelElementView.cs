using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A level of a rank, 300×84.</summary>
public sealed class DivisionsInfoLevelElementView : UiComponent
{
    private static readonly BoxStyle Plain = Style.Row.Normal.Box!, Chosen = Style.Row.Chosen!.Box!;

    [Authored] public Panel Box { get; private set; } = null!;
    [Authored] public Label Level { get; private set; } = null!;
    [Authored] public Label MaxPoints { get; private set; } = null!;

    public SceneObject Build()
    {
        (Box, Level, MaxPoints) = (new() { Role = Plain }, new() { Role = Style.RowTitle, Fit = TextFit.Shrink }, new() { Role = Style.RowTitle, Align = Align.MiddleRight, Fit = TextFit.Shrink });
        return new("level")
        {
            Place.Size(300, 84), this, Box, new SceneObject("name") { Place.Fill(24, 0, 150), Level }, new SceneObject("end") { Place.Fill(150, 0, 24), MaxPoints },
        };
    }

    public void Repaint(DivisionsInfoLevelElementData model)
    {
        Box.Role = model.IsOn ? Chosen : Plain;
        (Level.Text, MaxPoints.Text, MaxPoints.OwnColor) = (model.LevelText, model.MaxPointsText, model.IsOn ? Style.Text : Style.SecondText);
    }
}
