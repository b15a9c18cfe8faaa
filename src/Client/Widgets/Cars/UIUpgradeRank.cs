using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The overall rating of a car with its upgrades.</summary>
public sealed class UIUpgradeRank : UiComponent
{
    public Label Text { get; private set; } = null!;

    public SceneObject Build(RectTransform place, TextStyle? role = null)
    {
        Text = new() { Role = role ?? Style.Figure, Align = Align.MiddleRight };
        return new("rank") { place, this, Text };
    }

    public void Set(int rank) => Text.Text = Amounts.Format(rank);
}
