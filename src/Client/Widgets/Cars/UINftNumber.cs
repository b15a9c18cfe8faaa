using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The number of a collector's piece in its series.</summary>
public sealed class UINftNumber : UiComponent
{
    private readonly Label _numberLabel = new() { Role = Style.TinyAmount };

    public SceneObject Build(RectTransform place) => new("number") { place, this, _numberLabel };

    public void Repaint(string number) => _numberLabel.Text = number;
}
