using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>One length of a race among several to choose from.</summary>
public sealed class DistanceVariantItem : UiComponent
{
    private Distance _distance;
    private Action<Distance>? _toggleSetAction;

    [Authored] public Toggle Toggle { get; private set; } = null!;

    public SceneObject Build(RectTransform place, ToggleGroup? group = null)
    {
        Toggle = new() { Shape = ToggleShape.Button, Role = Style.Choice, Group = group };
        return new("distance") { place, this, Toggle };
    }

    public void Repaint(Distance distance, bool isSelected)
    {
        _distance = distance;
        Toggle.Text = DistanceToTextSo.Default.ConvertDistanceToText(distance);
        Toggle.IsOn = isSelected;
    }

    /// <summary>Called with the distance when it is chosen.</summary>
    public void SetAction(Action<Distance> action)
    {
        _toggleSetAction = action;
        Toggle.SetAction(OnToggled);
    }

    private void OnToggled(bool isOn)
    {
        if (isOn) _toggleSetAction?.Invoke(_distance);
    }
}
