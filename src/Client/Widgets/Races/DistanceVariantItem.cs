using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A button for one of several race distances.</summary>
public sealed class DistanceVariantItem : UiComponent
{
    private readonly Toggle _toggle = new() { Shape = ToggleShape.Button, Role = Style.Choice };
    private Distance _distance;
    private Action<Distance>? _toggleSetAction;

    public SceneObject Build(RectTransform place, ToggleGroup? group = null)
    {
        _toggle.Group = group;
        return new("distance") { place, this, _toggle.AddClick(OnToggled) };
    }

    public void Repaint(Distance distance, bool isSelected)
    {
        _distance = distance;
        _toggle.Text = DistanceToTextSo.Default.ConvertDistanceToText(distance);
        _toggle.IsOn = isSelected;
    }

    /// <summary>Sets what to call with the distance when it is selected.</summary>
    public void SetAction(Action<Distance> action) => _toggleSetAction = action;

    private void OnToggled(bool isOn)
    {
        if (isOn) _toggleSetAction?.Invoke(_distance);
    }
}
