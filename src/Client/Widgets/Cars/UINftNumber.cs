using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The serial number of a limited edition.</summary>
public sealed class UINftNumber : UiComponent
{
    private readonly Label _numberLabel = new() { Role = Style.TinyAmount };

    public SceneObject Build(RectTransform place) => new("number") { place, this, _numberLabel };

    public void Repaint(string number) => _numberLabel.Text = number;
}
