using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A place that the club does not have yet, 210×128. A press says how to get it.</summary>
public sealed class ClubWorkshopSlot : UiComponent
{
    public Button Button { get; } = new() { Role = Style.Tile, ShownState = ControlState.Disabled };

    public SceneObject Build() => new("locked") { this, Button, new SceneObject("lock") { Place.Middle(40, 40), new Image { Sprite = Icon.Lock } } };

    public void SetAction(Action action)
    {
        Button.SetAction(action);
        Button.ShownState = ControlState.Disabled; // copies of the template do not have it
    }
}
